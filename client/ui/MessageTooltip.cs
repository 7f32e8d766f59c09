using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Tells briefly over an entity why something can't be done.</summary>
public static class MessageTooltip
{
    static WorldUIHolder? s_shown;

    public static void Show(LString message, EntityBehaviour entity)
    {
        SoundConfig.notPossible.PlayOnce();
        s_shown.DestroyObject();
        var bubble = Bubble.Tooltip(message.ToString());
        bubble.Rect.Pivot = new(.5f, 0);
        s_shown = WorldUIHolder.Add(entity, 1, bubble, bubble);
        bubble.Refuse();
        Hide(s_shown).Forget();
    }

    static async Task Hide(WorldUIHolder bubble)
    {
        await Wait.RealSeconds(1.8f);
        bubble.DestroyObject();
    }
}
