/*
 * Puts a Hello into bytes and takes it out again by hand, without Fields(). Nothing in the bytes
 * marks which field is which, so OnRead must name them in the order of OnWrite.
 */
#include "engine/net/RealtimeWire.h"

namespace engine::wire {

static void WriteText(ByteWriter& w, std::string_view text) {
    w.Int32(static_cast<int32_t>(text.size()));
    w.Add(AsBytes(text));
}
static std::string ReadText(ByteReader& r) {
    const int32_t size = r.Count();
    return std::string(AsText(r.Take(static_cast<std::size_t>(size))));
}

void Hello::OnWrite(ByteWriter& w) const {
    w.Int32(protocol);
    WriteText(w, gameVersion);
    w.Int32(userId);
    WriteText(w, token);
}

void Hello::OnRead(ByteReader& r) {
    protocol = r.Int32();
    gameVersion = ReadText(r);
    userId = r.Int32();
    token = ReadText(r);
}

}  // namespace engine::wire
