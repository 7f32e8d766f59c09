using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>Short texts that rise and fade out automatically.</summary>
public static class SimpleBubble
{
    /// <summary>How far a text rises on a screen, in UI units. Above an entity, it rises only a fifth of this distance.</summary>
    /// <remarks>Texts above entities start at <see cref="Height"/> world units and disappear after <see cref="Duration"/> seconds.</remarks>
    const float Rise = 250, Duration = 2.2f, Height = 1;

    static UIComponent? s_overEntity;

    public static void ShowBubble(UIRect parent, LString text, Vector3 position, float duration) => ShowBubbleAsync(parent, text, position, duration).Forget();

    /// <summary>Shows a text that rises and fades out. Completes when it has disappeared, after a number of seconds.</summary>
    /// <remarks>The position is in the world space of the parent's canvas. Zero means the centre of the parent.</remarks>
    public static Task ShowBubbleAsync(UIRect parent, LString text, Vector3 position, float duration)
    {
        var bubble = Create(text);
        parent.Object.AddChild(bubble);
        if (position != default)
            bubble.Object.WorldPosition = position;
        return Play(bubble, Rise, duration);
    }

    /// <summary>Shows above an entity why an action isn't possible.</summary>
    public static void Refuse(EntityBehaviour entity, LString reason)
    {
        SoundConfig.C.notPossible.PlayOnceInUI();
        ShowOver(entity, reason).Refuse();
    }

    /// <summary>Shows a text that rises above an entity and fades out.</summary>
    /// <returns>The bubble with the text, which can be animated.</returns>
    public static Bubble ShowOver(EntityBehaviour entity, LString text)
    {
        var bubble = KeepOver(entity, text);
        Play(bubble, Rise / 5, Duration).Forget();
        return bubble.Object.GetBelow<Bubble>()!;
    }

    /// <summary>Shows a text above an entity until the returned component is destroyed. A newer text above any entity replaces it.</summary>
    public static UIComponent KeepOver(EntityBehaviour entity, LString text)
    {
        // Two texts would cover each other.
        s_overEntity.DestroyObject();
        var bubble = s_overEntity = Create(text);
        // Reset the static field, or it would keep the old world in memory after a restart.
        bubble.Own(() => s_overEntity = s_overEntity == bubble ? null : s_overEntity);
        entity.ui.AddUI(bubble, Height, bubble.Object.GetBelow<Bubble>()!);
        return bubble;
    }

    static Panel Create(LString text)
    {
        var words = Bubble.Tooltip(text.ToString());
        words.Rect.Anchor = Anchor.Center with { Pivot = new(.5f, 0) };
        return new() { With = [new CanvasGroup { TakesPointers = false }], Rect = { Size = default }, Children = [words] };
    }

    static async Task Play(UIComponent bubble, float height, float duration)
    {
        var words = bubble.Children[0].Rect;
        bubble.Animate(0, height, duration, y => words.Position = new(0, y)).InRealTime();
        await bubble.Object.Get<CanvasGroup>()!.FadeTo(0, duration / 2).InRealTime().After(duration / 2).Ended;
        bubble.DestroyObject();
    }
}
