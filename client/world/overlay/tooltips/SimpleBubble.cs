using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>A few words that rise and fade by themselves.</summary>
public static class SimpleBubble
{
    /// <summary>How far it rises, in units of the screens. Over an entity a fifth of it is enough, in this time.</summary>
    const float Rise = 250, Duration = 2.2f, Height = 1;

    static UIComponent? s_overEntity;

    public static void ShowBubble(UIRect parent, LString text, Vector3 position, float duration) => ShowBubbleAsync(parent, text, position, duration).Forget();

    /// <param name="position">In the world of the parent's canvas. Zero: the parent's middle.</param>
    /// <returns>Ends when the bubble is gone.</returns>
    public static Task ShowBubbleAsync(UIRect parent, LString text, Vector3 position, float duration)
    {
        var bubble = Create(text);
        parent.Object.AddChild(bubble);
        if (position != default)
            bubble.Object.WorldPosition = position;
        return Play(bubble, Rise, duration);
    }

    /// <summary>Tells over an entity why something can't be done.</summary>
    public static void Refuse(EntityBehaviour entity, LString reason)
    {
        SoundConfig.C.notPossible.PlayOnceInUI();
        ShowOver(entity, reason).Refuse();
    }

    /// <returns>What moves.</returns>
    public static Bubble ShowOver(EntityBehaviour entity, LString text)
    {
        var bubble = KeepOver(entity, text);
        Play(bubble, Rise / 5, Duration).Forget();
        return bubble.Object.GetBelow<Bubble>()!;
    }

    /// <summary>Stands there until its object is destroyed, or something else has to be said.</summary>
    public static UIComponent KeepOver(EntityBehaviour entity, LString text)
    {
        // Two of them would cover each other.
        s_overEntity.DestroyObject();
        var bubble = s_overEntity = Create(text);
        // Through its entity it would keep the whole world of a run that has ended.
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
