/*
 * Plays a sound and shows a bubble over the entity in place of the previous call's, then removes
 * it after 1.8 real seconds.
 */
using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Tells briefly over an entity why something can't be done.</summary>
public static class MessageTooltip
{
    static Bubble? s_shown;

    public static void Show(LString message, EntityBehaviour entity)
    {
        SoundConfig.notPossible.PlayOnce();
        s_shown.DestroyObject();
        var bubble = Bubble.Tooltip(message.ToString());
        bubble.Rect.Pivot = new(.5f, 0);
        s_shown = entity.ui.AddUI(bubble, 1, bubble);
        bubble.Refuse();
        // Hands over this very bubble, so that an earlier call's timer can't remove a later one.
        Hide(s_shown).Forget();
    }

    static async Task Hide(Bubble bubble)
    {
        await Wait.RealSeconds(1.8f);
        bubble.DestroyObject();
    }
}
