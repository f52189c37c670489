// The result of one day: its points beside those of the day before, how scared the player was, and the animal
// that stands for it, with the hostess's advice.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CommonLabel;
class CommonNumberLabel;
class CommonSprite;
class Kigurumi;
class UIFukidashiObject;
class VudirivuzAduzur;

class CheckChickenCalendarSelectViewer : public Component {
public:
    void Init();
    // A day without a record shows zeros and no animal. Looking at a day also counts on the days in a row
    // that had a cool play.
    void SetDate(DateTime date);

    Order SetDepth(Order depth = 0);  // each gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0);

private:
    void CreatePoints();
    void CreatePlayer();
    void CreateAnimal();
    void CreateHostess();

    Ref<CommonSprite> m_spPointBg, m_spTargetTitle, m_spTargetPt, m_spTargetArrow, m_spPrevTitle, m_spPrevPt;
    Ref<CommonNumberLabel> m_numlabelTargetPt, m_numlabelPrevPT;
    Ref<CommonSprite> m_spKigurumiBg, m_spZodadosisu, m_spZupperuBg, m_spZupperuText;
    Ref<Kigurumi> m_kigurumi;
    Ref<CommonLabel> m_labelUserName, m_labelZodadosisuHa;
    Ref<CommonNumberLabel> m_numlabelZupperuNum;
    Ref<CommonSprite> m_spAnimalBg, m_spAnimal;
    Ref<CommonLabel> m_labelAnimalZuppru, m_labelAnimalName, m_labelAnimalDetail;
    Ref<VudirivuzAduzur> m_dirovu;
    Ref<UIFukidashiObject> m_fukidashi;
};

}  // namespace game
