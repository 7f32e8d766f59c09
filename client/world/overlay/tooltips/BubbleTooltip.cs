using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>A message from a character. First, only a small bubble with an exclamation mark appears. <see cref="TryExpand"/> opens the text.</summary>
public sealed class BubbleTooltip : ClickableEntityTooltip
{
    readonly Bubble _smallBubble = new(Lettering.Plain("!", 44)) { Padding = new(24, 4, 24, 20), TailLength = 22 };
    readonly Label _label = Lettering.Sentence("", 28).WrappedAt(460);
    readonly Bubble _bigBubble;
    bool _autoHide, _destroyOnClose;

    /// <param name="rewards">The rewards for reading the message. They are shown at the edge of the bubble.</param>
    public BubbleTooltip(params ReadOnlySpan<ItemStack> rewards)
    {
        _bigBubble = new(_label) { TailLength = 26 };
        if (!rewards.IsEmpty)
            AddRewards(rewards);
        // Both bubbles are equally far above the character's head. The tail of the big one touches it.
        foreach (var bubble in (Bubble[])[_smallBubble, _bigBubble])
            Object.AddChild(bubble.In(Anchor.Center with { Pivot = bubble.TailFrom }, new(0, 0, 0, _bigBubble.TailLength)));
        Expanded = false;
    }

    /// <summary>Whether the text is open. Otherwise, only the exclamation mark is visible.</summary>
    public bool Expanded
    {
        get => _bigBubble.Object.Active;
        private set
        {
            _bigBubble.Object.Active = value;
            _smallBubble.Object.Active = !value;
        }
    }

    public override bool DestroyOnClose => _destroyOnClose;

    /// <summary>Whether the tooltip closes when the player presses something else. Always false while only the exclamation mark is shown.</summary>
    public override bool AutoHide => _autoHide && Expanded;

    /// <summary>Whether other tooltips close when this one opens. The exclamation mark, and texts that stay open, leave them alone.</summary>
    public override bool InfluenceOtherTips => AutoHide;

    /// <summary>The part that the player has to read. Pass it to <see cref="WorldUIHolder.AddUI"/>, which keeps it inside the window.</summary>
    public UIComponent Message => _bigBubble;

    /// <summary>Shows a message above a character.</summary>
    /// <param name="autoHide">Whether the text closes when the player presses something else.</param>
    /// <param name="expanded">Whether the text is open from the start. Otherwise, call <see cref="TryExpand"/> when the player clicks the character.</param>
    /// <param name="destroyOnClose">Whether the tooltip is destroyed when it closes. Otherwise, it can be shown again.</param>
    public Task Show(EntityBehaviour entity, LString text, bool autoHide = true, bool expanded = false, bool destroyOnClose = false)
    {
        _autoHide = autoHide;
        _destroyOnClose = destroyOnClose;
        _label.Localized(text);
        Expanded = expanded;
        return Show(entity);
    }

    /// <summary>Opens the text and centres the view on the character.</summary>
    /// <returns>False if the text was already open or the character has disappeared.</returns>
    public async Task<bool> TryExpand()
    {
        if (Expanded || entityBehaviour.Alive() is not { } entity)
            return false;
        await WorldController.Instance!.CameraController.MoveCameraTo(entity.Object.WorldPosition);
        if (IsDestroyed)
            return false;
        BringToFront();
        SetSelected();
        Expanded = true;
        _bigBubble.Pop();
        return true;
    }

    /// <summary>Adds the rewards to the lower edge of the bubble. The tail moves to the right, to make room for them.</summary>
    void AddRewards(ReadOnlySpan<ItemStack> rewards)
    {
        _bigBubble.TailFrom = new(.72f, 0);
        _bigBubble.Padding = new(32, 26, 32, 48);
        var pill = _bigBubble.Object.AddChild(new Pill(56)
        {
            Color = Palette.Butter,
            Rect = { Anchor = Anchor.BottomLeft with { Pivot = new(0, .5f) }, Position = new(26, 4), IgnoresLayout = true }
        });
        foreach (var stack in rewards)
            pill.Object.AddChild(new Amount(stack.GetIcon(), $"{stack.amount}", 28));
    }
}
