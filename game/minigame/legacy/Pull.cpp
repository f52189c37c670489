/*
 * Turns a finger on this phone, or a play that arrives from elsewhere, into one state for each
 * step. Next keeps the step count that Show relies on, so it has to be asked in each step. Once a
 * play has come, fingers are no longer asked.
 */
#include "game/minigame/legacy/Pull.h"

#include "game/minigame/legacy/Videz1Controller.h"

namespace game {

Pull::State Pull::Next(Videz1Controller& game, Rect box, Pace pace) {
    ++m_step;
    // With `following` 10 the tenth call after TAKEN gives LET_GO, once. With 0 it never comes, as
    // the count is at least 1 here.
    if (m_hasCome) return ++m_followed == pace.following ? LET_GO : TOLD;
    if (m_isHeld) {
        m_isHeld = game.MeasuresHere() && m_finger.Holds(game.gameObject());
        // The end of the time lifts a finger, too; but for somebody who is away the computer plays.
        return m_isHeld ? HELD : game.PlaysHere() ? LIFTED : WAITS;
    }
    if (game.MeasuresHere() && m_finger.Takes(game.gameObject(), box)) {
        m_isHeld = true;
        return TAKEN;
    }
    if (game.IsPlayed(game.zeroTimeBomb(), pace.thinking)) {
        // Checked before anything is closed or marked as come, so a late turn never becomes TAKEN.
        if (game.ghostat() == game.Kept(game.ValuesFor(ConstantsType::GameResusltType::TIME_OVER)))
            return TOO_LATE;
        game.closeTimeBomb();
        m_hasCome = true;
        return TAKEN;
    }
    return game.HasGlimpse() ? TOLD : WAITS;
}

void Pull::Show(Videz1Controller& game, Vec2 pull, int32_t every) const {
    if (m_step % every == 0) game.sndParam({pull.x, pull.y, game.GLIMPSE});
}

}  // namespace game
