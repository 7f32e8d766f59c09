using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>Shows short texts in bubbles that rise and fade out automatically.</summary>
public static class SimpleBubble
{
    /// <summary>The last text above an entity. A normal reference would keep the old world in memory after a restart.</summary>
    static readonly WeakReference s_overEntity = new(null);

    public static void ShowBubble(UIRect parent, LString text, Vector3 position, float duration) => ShowBubbleAsync(parent, text, position, duration).Forget();

    /// <summary>Shows a text that rises and fades out. Completes when it has disappeared, after a number of seconds.</summary>
    /// <remarks>The position is in the world space of the parent's canvas. Zero means the centre of the parent.</remarks>
    public static Task ShowBubbleAsync(UIRect parent, LString text, Vector3 position, float duration)
    {
        var shown = new RisingBubble(text);
        parent.Object.AddChild(shown);
        if (position != default)
            shown.Object.WorldPosition = position;
        return shown.Rise(distance: 250, duration);
    }

    /// <summary>Shows above an entity why an action isn't possible.</summary>
    public static void Refuse(EntityBehaviour entity, LString reason)
    {
        SoundConfig.C.notPossible.PlayOnceInUI();
        ShowOver(entity, reason).Refuse();
    }

    /// <summary>Shows a text that rises above an entity and fades out.</summary>
    public static Bubble ShowOver(EntityBehaviour entity, LString text)
    {
        var shown = KeepOver(entity, text);
        shown.Rise(distance: 50, duration: 2.2f).Forget();
        return shown.Bubble;
    }

    /// <summary>Shows a text above an entity until the returned component is destroyed. A newer text above any entity replaces it.</summary>
    public static RisingBubble KeepOver(EntityBehaviour entity, LString text)
    {
        // Two texts would cover each other.
        (s_overEntity.Target as RisingBubble).DestroyObject();
        var shown = new RisingBubble(text);
        s_overEntity.Target = shown;
        return entity.ui.AddUI(shown, height: 1, shown.Bubble);
    }

    /// <summary>A point with a bubble above it. The bubble can rise, while the point stays in its place.</summary>
    public sealed class RisingBubble : UIComponent
    {
        readonly CanvasGroup _group = new() { TakesPointers = false };

        public RisingBubble(LString text)
        {
            Bubble = Bubble.Tooltip(text.ToString()).In(Anchor.Center with { Pivot = new(.5f, 0) });
            Rect.Size = default;
            With = [_group];
            Children = [Bubble];
        }

        public Bubble Bubble { get; }

        /// <summary>Lets the bubble rise by a distance in UI units. It fades out in the second half of the time, and is then destroyed.</summary>
        public async Task Rise(float distance, float duration)
        {
            this.Animate(0, distance, duration, y => Bubble.Rect.Position = new(0, y)).InRealTime();
            await _group.FadeTo(0, duration / 2).InRealTime().After(duration / 2).Ended;
            this.DestroyObject();
        }
    }
}
