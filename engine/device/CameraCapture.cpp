/*
 * Finds cameras and copies their frames, turned by a quarter, into a texture. Devices lists either
 * the picture files of a setting or the usable webcams, and the name in an Info later decides
 * which Source the constructor makes. Play starts that source, and each Update while playing asks
 * it for a frame without waiting. A small placeholder texture stands until the first frame's size
 * is known; then a new one with the sides swapped replaces it, and later frames are written into
 * that.
 */
#include "engine/device/CameraCapture.h"

#include <fcntl.h>
#include <linux/videodev2.h>
#include <sys/ioctl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>
#include <iterator>

#include "engine/base/Bytes.h"
#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "engine/store/WholeFile.h"

namespace engine {
namespace {

constexpr int WIDTH = 640, HEIGHT = 480;  // asked for; the device may give another size
constexpr int DEVICES = 16;
constexpr std::string_view DEVICE_FOLDER = "/dev/video";

class PictureFile : public CameraCapture::Source {
public:
    explicit PictureFile(std::string path) : m_path(std::move(path)) {}
    bool Start() override {
        m_isNew = true;
        return true;
    }
    void Stop() override {}
    bool Take(Image& frame) override {
        if (!m_isNew) return false;
        // Cleared before reading, so a file that can't be decoded isn't tried again at every step.
        // Each Start offers the picture once more.
        m_isNew = false;
        std::optional<Image> picture = DecodePng(AsBytes(ReadFile(m_path).value_or("")));
        if (picture) frame = std::move(*picture);
        return picture.has_value();
    }

private:
    std::string m_path;
    bool m_isNew = true;
};

// A webcam that gives plain YUYV pixels.
class Webcam : public CameraCapture::Source {
public:
    // O_NONBLOCK lets Take return at once when no frame is ready. A failed open leaves -1, which
    // Ask turns into a failure of every request.
    explicit Webcam(const std::string& path) : m_file(open(path.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC)) {}
    ~Webcam() override {
        Stop();
        if (m_file >= 0) close(m_file);
    }
    Webcam(const Webcam&) = delete;
    Webcam& operator=(const Webcam&) = delete;

    bool IsUsable() {
        v4l2_capability can{};
        if (!Ask(VIDIOC_QUERYCAP, can)) return false;
        const uint32_t needed = V4L2_CAP_VIDEO_CAPTURE | V4L2_CAP_STREAMING;
        // `capabilities` covers the whole device, which may have several nodes; `device_caps`,
        // where the driver fills it in, covers just the node that was opened.
        const uint32_t has = can.capabilities & V4L2_CAP_DEVICE_CAPS ? can.device_caps : can.capabilities;
        if ((has & needed) != needed) return false;
        v4l2_fmtdesc format{};
        format.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        // The driver refuses the first index behind its last format, which ends the loop.
        for (; Ask(VIDIOC_ENUM_FMT, format); ++format.index)
            if (format.pixelformat == V4L2_PIX_FMT_YUYV) return true;
        return false;
    }

    bool Start() override {
        v4l2_format format{};
        format.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        format.fmt.pix.width = WIDTH;
        format.fmt.pix.height = HEIGHT;
        format.fmt.pix.pixelformat = V4L2_PIX_FMT_YUYV;
        format.fmt.pix.field = V4L2_FIELD_ANY;
        // A driver may accept the request and still put another format or size into it, so the
        // answer is checked and the size is read back from it.
        if (!Ask(VIDIOC_S_FMT, format) || format.fmt.pix.pixelformat != V4L2_PIX_FMT_YUYV) return false;
        // Two neighbouring pixels share their colour bytes, so an odd width would end in half a
        // pair.
        m_width = static_cast<int>(std::min<uint32_t>(format.fmt.pix.width, MAX_IMAGE_SIDE)) & ~1;
        m_height = static_cast<int>(std::min<uint32_t>(format.fmt.pix.height, MAX_IMAGE_SIDE));
        // Rows can be padded: 640 pixels take 1280 bytes, but the driver may report more. The
        // bytes of a row are not assumed to be fewer than its pixels need.
        m_stride = std::max<std::size_t>(format.fmt.pix.bytesperline, static_cast<std::size_t>(m_width) * 2);

        v4l2_requestbuffers request{};
        request.count = 3;
        request.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        request.memory = V4L2_MEMORY_MMAP;
        if (!Ask(VIDIOC_REQBUFS, request)) return false;
        // The driver sets `count` to the number of buffers it really gave, which may differ from
        // 3.
        for (uint32_t i = 0; i < request.count; ++i) {
            v4l2_buffer buffer = Buffer(i);
            if (!Ask(VIDIOC_QUERYBUF, buffer)) return false;
            void* data = mmap(nullptr, buffer.length, PROT_READ | PROT_WRITE, MAP_SHARED, m_file,
                              static_cast<off_t>(buffer.m.offset));
            if (data == MAP_FAILED) return false;
            // Noted right after mapping, so that Stop unmaps it even if a later step of Start
            // fails.
            m_buffers.push_back({static_cast<uint8_t*>(data), buffer.length});
            // The camera fills only queued buffers, so they are handed over before streaming
            // begins.
            if (!Ask(VIDIOC_QBUF, buffer)) return false;
        }
        int type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        return Ask(VIDIOC_STREAMON, type);
    }

    void Stop() override {
        if (m_file < 0) return;
        int type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        // Streaming ends before the memory is unmapped, and unmapping comes before the buffers are
        // given back below, because a driver may refuse to free mapped ones. A second Stop finds
        // nothing to unmap, and the results of its requests are ignored.
        Ask(VIDIOC_STREAMOFF, type);
        for (const Memory& buffer : m_buffers) munmap(buffer.data, buffer.size);
        m_buffers.clear();
        v4l2_requestbuffers none{};  // the size can't change while there are any
        none.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        none.memory = V4L2_MEMORY_MMAP;
        Ask(VIDIOC_REQBUFS, none);
    }

    bool Take(Image& frame) override {
        bool isNew = false;
        // Buffers come out oldest first, so the last one converted is the newest frame. The count
        // limits the loop even if the camera refills buffers meanwhile.
        for (std::size_t i = 0; i < m_buffers.size(); ++i) {
            v4l2_buffer buffer = Buffer(0);
            if (!Ask(VIDIOC_DQBUF, buffer)) break;
            // Damaged frames are skipped, as are buffers shorter than the rows that Convert reads.
            if (buffer.index < m_buffers.size() && !(buffer.flags & V4L2_BUF_FLAG_ERROR) &&
                m_buffers[buffer.index].size >= m_stride * static_cast<std::size_t>(m_height)) {
                Convert(m_buffers[buffer.index].data, frame);
                isNew = true;
            }
            // Skipped buffers go back too, or the camera would run out of them. This comes after
            // Convert, since the driver may overwrite a buffer once it is queued.
            Ask(VIDIOC_QBUF, buffer);
        }
        return isNew;
    }

private:
    struct Memory {
        uint8_t* data;
        std::size_t size;
    };

    template <class T>
    bool Ask(unsigned long what, T& value) {
        return m_file >= 0 && ioctl(m_file, what, &value) == 0;
    }
    static v4l2_buffer Buffer(uint32_t index) {
        v4l2_buffer buffer{};
        buffer.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        buffer.memory = V4L2_MEMORY_MMAP;
        buffer.index = index;
        return buffer;
    }
    void Convert(const uint8_t* data, Image& frame) const {
        if (frame.width != m_width || frame.height != m_height) frame = Image(m_width, m_height);
        // The sums below are in 256ths; the 128 in `light` rounds them. Strong colours leave the
        // range of a byte, hence the clamp.
        const auto byte = [](int value) { return static_cast<uint8_t>(std::clamp(value >> 8, 0, 255)); };
        for (int y = 0; y < m_height; ++y) {
            const uint8_t* from = data + m_stride * static_cast<std::size_t>(y);
            for (int x = 0; x < m_width; ++x) {
                // Four bytes hold two pixels: light, blue, light, red. Pixel 5 reads the bytes
                // from 8 on and takes its light from byte 10. Without colour (both 128), light 16
                // gives 0 and 235 gives 255.
                const uint8_t* pair = from + (x & ~1) * 2;
                const int light = 298 * (pair[x & 1 ? 2 : 0] - 16) + 128;
                const int blue = pair[1] - 128, red = pair[3] - 128;
                uint8_t* to = frame.at(x, y);
                to[0] = byte(light + 409 * red);
                to[1] = byte(light - 100 * blue - 208 * red);
                to[2] = byte(light + 516 * blue);
                to[3] = 255;
            }
        }
    }

    int m_file;
    int m_width = 0, m_height = 0;
    std::size_t m_stride = 0;
    std::vector<Memory> m_buffers;
};

bool IsWebcam(std::string_view name) { return name.starts_with(DEVICE_FOLDER); }

// "name front" a line.
std::string ListDevices(const std::string& pictures) {
    // The flag comes first: "a.png,b.png" becomes "1a.png\n0b.png\n". An empty piece leaves a line
    // with only its flag, which Devices drops.
    std::string list;
    std::string_view rest = pictures;
    while (!rest.empty()) {
        const std::string_view one = rest.substr(0, rest.find(','));
        // The last piece has no comma behind it, so the step is cut to what is left.
        rest.remove_prefix(std::min(rest.size(), one.size() + 1));
        list += (list.empty() ? "1" : "0") + std::string(one) + "\n";
    }
    // Webcams are looked for only if the setting names no pictures. They are tried by rising
    // number, and all count as front cameras.
    if (!list.empty()) return list;
    for (int i = 0; i < DEVICES; ++i) {
        const std::string path = std::string(DEVICE_FOLDER) + std::to_string(i);
        if (access(path.c_str(), R_OK | W_OK) == 0 && Webcam(path).IsUsable()) list += "1" + path + "\n";
    }
    return list;
}

// A quarter turn.
void Turn(const Image& upright, bool clockwise, Texture& texture) {
    uint8_t* pixels = texture.EditPixels();  // rows from the bottom
    const int width = texture.Width(), height = texture.Height();
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x, pixels += 4) {
            // The texture is as wide as the frame is high. For a frame of 640 x 480, the texture's
            // lower left pixel comes from (639, 479), the lower right corner, when turned
            // clockwise, and from (0, 0), the upper left one, otherwise.
            const uint8_t* from = clockwise ? upright.at(height - 1 - y, width - 1 - x) : upright.at(y, x);
            std::memcpy(pixels, from, 4);
        }
    }
}

}  // namespace

std::vector<CameraCapture::Info> CameraCapture::Devices() {
    Phone& phone = Phone::Current();
    // The list passes through FromOutside as one text and is taken apart again below, so the
    // result depends on that text alone.
    const std::string list =
        phone.FromOutside("camera.devices", [&] { return ListDevices(phone.Setting("camera.pictures")); });
    std::vector<Info> devices;
    std::string_view rest = list;
    while (rest.size() > 1) {
        const std::string_view line = rest.substr(0, rest.find('\n'));
        rest.remove_prefix(std::min(rest.size(), line.size() + 1));
        if (line.size() > 1) devices.push_back({std::string(line.substr(1)), line.front() == '1'});
    }
    return devices;
}

CameraCapture::CameraCapture(const Info& device)
    : m_device(device), m_texture(Texture::Create(NO_FRAME_SIZE, NO_FRAME_SIZE)) {
    // Constructing a Webcam already opens the device; streaming waits for Play. If it can't be
    // opened, this shows as the warning in Play.
    if (IsWebcam(device.name)) {
        m_source = std::make_unique<Webcam>(device.name);
    } else {
        m_source = std::make_unique<PictureFile>(device.name);
    }
}

CameraCapture::~CameraCapture() { Stop(); }

void CameraCapture::Play() {
    if (m_playing) return;
    // Stays true even if the start fails, so Stop still reaches the source and releases what a
    // half-finished start has mapped.
    m_playing = true;
    if (!m_source->Start()) LogWarning("the camera \"" + m_device.name + "\" doesn't start");
}

void CameraCapture::Stop() {
    if (m_playing) m_source->Stop();
    m_playing = false;
}

void CameraCapture::Update() {
    if (!m_playing) return;
    Image frame;
    bool isNew = false;
    // The placeholder's size serves as the sign that no frame has come yet.
    if (Width() <= NO_FRAME_SIZE) {
        // Whoever waits for the first frame goes on in the same step when the run is replayed.
        const std::string size = Phone::Current().FromOutside("camera.frame", [&] {
            // Frames must be larger than the placeholder, or the new texture would be mistaken for
            // it at the next step. The frame taken here is the one turned below; a picture file
            // offers no second one.
            isNew = m_source->Take(frame) && frame.width > NO_FRAME_SIZE && frame.height > NO_FRAME_SIZE;
            return isNew ? std::to_string(frame.width) + " " + std::to_string(frame.height) : std::string();
        });
        const std::size_t blank = size.find(' ');
        if (blank == std::string::npos) return;
        const int width = ParseInt(std::string_view(size).substr(0, blank)).value_or(0);
        const int height = ParseInt(std::string_view(size).substr(blank + 1)).value_or(0);
        if (width <= 0 || height <= 0) return;
        // Sides swapped for the quarter turn: a frame of 640 x 480 gets a texture 480 wide and 640
        // high. If the size came without the function being called, isNew is still false and the
        // texture keeps its starting colour for now.
        m_texture = Texture::Create(height, width, {0, 0, 0, 255});
    } else {
        isNew = m_source->Take(frame);
    }
    // The texture keeps its size from the first frame on, so a frame of another size is dropped;
    // Turn would read outside it or leave parts out.
    if (isNew && frame.width == Height() && frame.height == Width())
        Turn(frame, m_device.isFront, *m_texture);
}

}  // namespace engine
