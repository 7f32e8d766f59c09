using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>A message from a character. First, only a small bubble with an exclamation mark appears; a click on it opens the text.</summary>
public sealed class BubbleTooltip : ClickableEntityTooltip
{
    readonly Bubble _smallBubble = new(Lettering.Plain("!", 44)) { Padding = new(24, 4, 24, 20), TailLength = 22 };
    readonly Label _label = Lettering.Sentence("", 28).WrappedAt(460);
    readonly Bubble _bigBubble;
    bool _autoHide, _destroyOnClose;

    /// <param name="rewards">The rewards for reading the message. They are shown at the edge of the bubble.</param>
    public BubbleTooltip(params ReadOnlySpan<ItemStack> rewards)
    {
        _bigBubble = new Bubble(_label) { TailLength = 26 };
        foreach (var bubble in (Bubble[])[_smallBubble, _bigBubble])
        {
            bubble.Rect.Anchor = Anchor.Center with { Pivot = new(.5f, 0) };
            bubble.Rect.Position = new(0, 26);
            Object.AddChild(bubble);
        }
        if (!rewards.IsEmpty)
            AddRewards(rewards);
    }

    public bool Expanded => _bigBubble.Object.Active;

    public override bool DestroyOnClose => _destroyOnClose;

    /// <summary>Whether the tooltip closes when the player presses something else. Always false while only the exclamation mark is shown.</summary>
    public override bool AutoHide => _autoHide && Expanded;

    public override bool InfluenceOtherTips => AutoHide;

    /// <summary>The part that the player has to read. Pass it to <see cref="WorldUIHolder.AddUI"/>, which keeps it inside the window.</summary>
    public UIComponent Message => _bigBubble;

    /// <summary>Shows a message of a character. Unless it is expanded, the player opens it with a click.</summary>
    /// <remarks>With <paramref name="autoHide"/>, the open message closes when the player presses something else.</remarks>
    public Task Show(EntityBehaviour entity, LString text, bool autoHide = true, bool expanded = false, bool destroyOnClose = false)
    {
        (_autoHide, _destroyOnClose) = (autoHide, destroyOnClose);
        _label.Localized(text);
        SetExpanded(expanded);
        return Show(entity);
    }

    /// <summary>Opens the message and centres the view on the character.</summary>
    /// <returns>False if the message was already open or the character has disappeared.</returns>
    public async Task<bool> TryExpand()
    {
        if (Expanded || entityBehaviour.Alive() is not { } entity)
            return false;
        await WorldController.Instance!.CameraController.MoveCameraTo(entity.Object.WorldPosition);
        if (IsDestroyed)
            return false;
        BringToFront();
        SetSelected();
        SetExpanded(true);
        _bigBubble.Pop();
        return true;
    }

    /// <summary>Adds the rewards to the lower edge of the bubble, beside its tail.</summary>
    void AddRewards(ReadOnlySpan<ItemStack> rewards)
    {
        const float Tail = .72f;
        _bigBubble.TailFrom = new(Tail, 0);
        _bigBubble.Padding = new(32, 26, 32, 48);
        _bigBubble.Rect.Anchor = Anchor.Center with { Pivot = new(Tail, 0) };
        var pill = _bigBubble.Object.AddChild(new Pill(56)
        {
            Color = Palette.Butter,
            Rect = { Anchor = Anchor.BottomLeft with { Pivot = new(0, .5f) }, Position = new(26, 4), IgnoresLayout = true }
        });
        foreach (var stack in rewards)
            pill.Object.AddChild(new Amount(stack.GetIcon(), $"{stack.amount}", 28));
    }

    void SetExpanded(bool expanded)
    {
        _bigBubble.Object.Active = expanded;
        _smallBubble.Object.Active = !expanded;
    }
}
