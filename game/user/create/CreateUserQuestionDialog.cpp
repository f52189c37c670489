/*
 * One dialog that is laid out anew for each step of the first run. Init makes all widgets once;
 * ChangeState then puts away the step that ends and shows the next. The name and the title have
 * widgets of their own here, while the five questions go through the scroll viewer of the base
 * class. What was picked stays in the input field and the title boxes until the scene reads it.
 */
#include "game/user/create/CreateUserQuestionDialog.h"

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/core/Constants.h"
#include "game/core/UtilZuzubell.h"
#include "game/record/UserSaveData.h"
#include "game/ui/CommonInputObject.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;
using Side = ServerTwoNameMstData::Data::Type;
using Answers = CreateUserQuestionScrollContainer;

constexpr int32_t DIALOG_INPUT_HEIGHT = 500;
constexpr int32_t DIALOG_TWO_NAME_HEIGHT = 650;
constexpr int32_t INPUT_LENGTH_MAX = 12;  // more than a name may have: the hosts say so
constexpr int32_t SP_TAPE_WIDTH_MAX = 480;
constexpr auto LABEL_MSG = CommonLabel::Look{24, 790, 24}.Outlined(WHITE, 2).Heavy().Spaced(0);
constexpr CommonLabel::Param LABEL_NAME_INPUT[] = {
    {ParamType::POS, Vec3()},  {ParamType::SIZE, 45},          {ParamType::HEIGHT, 45},
    {ParamType::SPACING_Y, 0}, {ParamType::MAX_LINE_COUNT, 1},
};
// By state.
constexpr Vec3 LABEL_CAUTION_POS_LIST[] = {{},        {14, -115}, {0, -185}, {0, -125},
                                           {0, -180}, {0, -210},  {0, -180}, {0, -210}};

}  // namespace

void CreateUserQuestionDialog::Init(Order scrollPanelDepth, Action<> onSkip) {
    InitParts(scrollPanelDepth);
    // Looks up m_onNext at the tap, not now, so the scene can set another action for each step.
    // One must be set before the button is tapped.
    AddFlatButton("next", "次へ", 80, Bind(this, [this] { m_onNext(); }));
    AddFlatButton("skip", "スキップ", 80, std::move(onSkip))->transform().SetLocalScale({0.8f, 0.8f, 0.8f});

    auto addText = [&](const char* key, std::string_view text, Vec3 pos) {
        CommonLabel* label = CommonLabel::Create(gameObject(), LABEL_MSG, text);
        label->SetParam(ParamType::POS, pos);
        // Hidden until a step shows it.
        label->gameObject().SetActive(false);
        AddLabel(key, label);
    };
    addText("user_name_msg2", Format("※最大{0}文字までね", Constants::USER_NAME_SIZE_MAX), {-110, -75});
    addText("caution_msg", "※他のユーザーにも表示される情報です。", {0, -115});
    addText("two_name_msg1", "※オプションで変更可能", {0, -145});

    CommonInputObject* name = CommonInputObject::CreateObject(&gameObject(), false);
    name->Init(400, 50, LABEL_NAME_INPUT, Bind(this, &CreateUserQuestionDialog::CheckInputText));
    name->SetImageBg("settei_base_1");
    name->spBg->SetSpriteType(UIBasicSprite::Type::SIMPLE);
    name->spBg->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    name->spBg->SetImageSize(500, 82);
    name->SetParam(CommonInputObject::ParamType::CHARACTER_LIMIT, INPUT_LENGTH_MAX);
    // Cleans the name once more when the field loses the focus.
    name->onSelect = Bind(this, [this](bool selected) {
        if (!selected) CheckInputText();
    });
    name->transform().SetLocalPosition({0, 10});
    AddInputObj("name", name);

    m_rootTwoNameSelect = Util::CreateGameObject(&gameObject(), "TwoName");
    m_rootTwoNameSelect->transform().SetLocalPosition({0, 115});
    for (int32_t i = 0; i < TWO_NAME_SELECT_NUM; ++i) {
        auto* title =
            Util::CreateObject<TwoNameSelectObject>(m_rootTwoNameSelect.get(), "select_" + std::to_string(i));
        title->Init(i, Bind(this, &CreateUserQuestionDialog::SelectTwoName));
        // Rows are 65 apart. With the root at 115, the four titles sit at 115, 50, -15 and -80.
        title->transform().SetLocalPosition({-40.0f, -65.0f * static_cast<float>(i)});
        m_twoNameSelectObjects.push_back(title);
    }
    m_rootTwoNameSelect->SetActive(false);

    for (QuestionId question : EnumValues<QuestionId>()) m_scrollViewer->SetQuestion(question);
    SetSortingOrder(scrollPanelDepth);
    // Last, so that every widget made above gets its depth.
    SetDepth(0);
}

Order CreateUserQuestionDialog::SetDepth(Order depth) {
    // The base numbers its own parts first; the titles and the scroll viewer go on from the next
    // free depth.
    return SetDepths(CommonDialog2::SetDepth(depth), m_twoNameSelectObjects, m_scrollViewer);
}

// --- Steps ---

void CreateUserQuestionDialog::ChangeState(State nextState) {
    // The old step is put away while m_state still names it, since ShowCaution reads the state to
    // find its place.
    if (m_state == State::INPUT_NAME) SetStateInputName(false);
    if (m_state == State::TWO_NAME) SetStateTwoName(false);
    m_state = nextState;
    // Goes off whatever comes next, as the name and the title don't use it.
    m_scrollViewer->gameObject().SetActive(false);
    if (nextState == State::INPUT_NAME) {
        SetStateInputName(true);
    } else if (nextState == State::TWO_NAME) {
        SetStateTwoName(true);
    } else if (nextState != State::INIT) {
        // Both enums must list the questions in the same order, two apart: QUESTION_GENDER = 3
        // becomes 1, QUESTION_FAVORITE_ANIMAL = 7 becomes 5.
        SetStateQuestion(static_cast<QuestionId>(static_cast<int32_t>(nextState) - 2));
    }
}

// Also runs when the step is left: size, title and buttons are set as before, and only the visible
// parts follow the flag.
void CreateUserQuestionDialog::SetStateInputName(bool active) {
    SetWideSize(DIALOG_INPUT_HEIGHT);
    SetTitle("お名前", 125);
    GetLabel("user_name_msg2")->gameObject().SetActive(active);
    ShowCaution(active);
    GetInputObj("name")->SetAlpha(1.0f);
    GetInputObj("name")->gameObject().SetActive(active);
    PlaceButtons({230, -190}, false);
}

void CreateUserQuestionDialog::SetStateTwoName(bool active) {
    const int32_t user = UserSaveData::instance().m_id();
    // With active false the loop doesn't run at all, so leaving the step looks up no titles.
    for (int32_t i = 0; active && i < TWO_NAME_SELECT_NUM; ++i) {
        const int32_t left = ServerTwoNameMstData::GetInitSelectTwoName(user, i, Side::LEFT);
        const int32_t right = ServerTwoNameMstData::GetInitSelectTwoName(user, i, Side::RIGHT);
        const auto& title = m_twoNameSelectObjects[static_cast<std::size_t>(i)];
        // A box without a title can't be chosen.
        title->gameObject().SetActive(left != -1 && right != -1);
        if (left != -1 && right != -1) title->SetTwoNameId(left, right);
    }
    m_rootTwoNameSelect->SetActive(active);
    SetWideSize(DIALOG_TWO_NAME_HEIGHT);
    SetTitle("二つ名", 200);
    GetLabel("two_name_msg1")->gameObject().SetActive(active);
    ShowCaution(false);
    PlaceButtons({230, -230}, false);
    // Selects the first box on entering and again on leaving. The scene must therefore read the
    // chosen title before it calls ChangeState, or it gets the first one.
    SelectTwoName(0);
}

void CreateUserQuestionDialog::SetStateQuestion(QuestionId question) {
    // ShowQuestion gives the height of the dialog, and the buttons keep their distance from its
    // edges: at 600, half is 300, "next" sits at -245 and "skip" at 215.
    const float half = static_cast<float>(ShowQuestion(question)) * 0.5f;
    // The note that others can see the answer is left out for food and animal.
    ShowCaution(question != QuestionId::FAVORITE_FOOD && question != QuestionId::FAVORITE_ANIMAL);
    PlaceButtons({230, -(half - 55)}, true, {290, half - 85});
}

void CreateUserQuestionDialog::PlaceButtons(Vec3 next, bool withSkip, Vec3 skip) {
    GetButton("next")->transform().SetLocalPosition(next);
    GetButton("skip")->transform().SetLocalPosition(skip);
    // Only the five questions can be skipped; for the name and the title the button is hidden, and
    // its place doesn't matter.
    GetButton("skip")->gameObject().SetActive(withSkip);
}

void CreateUserQuestionDialog::ShowCaution(bool shown) {
    CommonLabel* caution = GetLabel("caution_msg");
    // The table has one place for each State, 0 to 7, so a new state needs an entry there. In
    // QUESTION_GENDER = 3 the note goes to {0, -125}.
    caution->SetParam(ParamType::POS, LABEL_CAUTION_POS_LIST[static_cast<std::size_t>(m_state)]);
    caution->gameObject().SetActive(shown);
}

// --- What was picked ---

std::string CreateUserQuestionDialog::GetInputName() const { return GetInputObj("name")->value(); }

// A name that was copied from somewhere may bring line breaks along.
void CreateUserQuestionDialog::CheckInputText() { GetInputObj("name")->RemoveLineBreaks(); }

int32_t CreateUserQuestionDialog::GetSelectTwoNameId(Side type) const {
    // SelectTwoName leaves at most one box selected, so asking for LEFT and then for RIGHT gives
    // the two halves of the same title.
    for (const auto& title : m_twoNameSelectObjects)
        if (title->m_select) return type == Side::LEFT ? title->m_twoNameId_L : title->m_twoNameId_R;
    return -1;
}

void CreateUserQuestionDialog::SelectTwoName(int32_t index) {
    // Goes through all boxes, so that choosing one clears the others. An index that fits no box
    // would clear them all.
    for (std::size_t i = 0; i < m_twoNameSelectObjects.size(); ++i)
        m_twoNameSelectObjects[i]->SetSelect(static_cast<int32_t>(i) == index);
}

void CreateUserQuestionDialog::TwoNameSelectObject::Init(int32_t index, Action<int32_t> onCheck) {
    m_label = CommonLabel::Create(gameObject(), Answers::LABEL_PARAM_ANSWER);
    m_label->SetParam(ParamType::WIDTH, SP_TAPE_WIDTH_MAX);
    m_label->transform().SetLocalPosition({-SP_TAPE_WIDTH_MAX * 0.25f, 0.0f});
    // Also fills m_spCheck, the mark that SetSelect shows and hides.
    m_spBox = Answers::CreateBox(*m_label, m_spCheck);
    auto* hit = m_spBox->gameObject().AddComponent<HitBox>();  // over the label, too
    // Centred 160 to the right of the box, it reaches from -80 to 400 and so takes taps on the
    // text as well. At 70 high against rows of 65, it leaves no gap between the titles.
    hit->SetSize({static_cast<float>(SP_TAPE_WIDTH_MAX), 70.0f});
    hit->SetCenter({160.0f, 0.0f});
    TouchListener::Get(m_spBox->gameObject())->onClick =
        Bind(this, [onCheck = std::move(onCheck), index] { onCheck(index); });
}

void CreateUserQuestionDialog::TwoNameSelectObject::SetTwoNameId(int32_t left, int32_t right) {
    // The two ids are kept beside the text because GetSelectTwoNameId returns them, not the words.
    m_twoNameId_L = left;
    m_twoNameId_R = right;
    m_label->SetParam(ParamType::TEXT, ServerTwoNameMstData::instance().GetTwoNameString(left, right, false));
}

void CreateUserQuestionDialog::TwoNameSelectObject::SetSelect(bool select) {
    m_select = select;
    m_spCheck->gameObject().SetActive(select);
    // A selected box takes no more taps, so the player can change his choice but not clear it.
    UtilZuzubell::SetHitEnable(&m_spBox->gameObject(), !select);
}

Order CreateUserQuestionDialog::TwoNameSelectObject::SetDepth(Order depth) {
    // The mark comes right after its box, and so lies over it.
    return SetDepths(depth, m_spBox, m_spCheck, m_label);
}

}  // namespace game
