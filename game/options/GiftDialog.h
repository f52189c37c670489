// The message that comes with a gift of the server.
#pragma once
#include "game/master/ServerGiftData.h"
#include "game/ui/CommonDialog2.h"

namespace game {

class GiftDialog : public CommonDialog2 {
public:
    static constexpr int32_t DIALOG_WIDTH = 690;
    static constexpr int32_t DIALOG_HEIGHT = 725;

    void Init(bool createDefaultLabelFlg = true) override;
    void SetData(Row<ServerGiftData::Data> data);
    void OnClickConfirm();

    Action<int32_t> m_onConfirm;  // told the gift's id

private:
    Ref<CommonLabel> m_labelBody;
    Ref<CommonButton2> m_buttonConfirm;
    Row<ServerGiftData::Data> m_data;
};

}  // namespace game
