/*
 * Looks up the cost item of the active tale anew at each read instead of storing it, while the
 * picture is set when the widget is enabled.
 */
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows how much lamp oil the player has for the running tale. A button explains how to get more.</summary>
public sealed class TaleCostCount : InventoryCountWidget
{
    public TaleCostCount() : base("lampOil", 170)
    {
        TipButton = new(Tone.Sky, "help", 22)
        {
            Clicked = () => OnClickTip().Forget(),
            Rect = { Anchor = Anchor.Right with { Pivot = new(.5f) }, Position = new(0, 2) }
        };
        Children = [TipButton];
    }

    public RoundButton TipButton { get; }

    protected override ItemStack TargetStack => GameSceneTales.Get()?.ActiveTale is { } tale ? ItemStack.SpecialItem(tale.costItem!, 1) : ItemStack.None;

    /// <summary>
    /// Without an active tale the stack is None and the count 0. A negative count, such as -2, also
    /// becomes 0.
    /// </summary>
    protected override int Amount => TargetStack is { exists: true } stack ? Math.Max(0, FakeInventory.Item(stack)) : 0;

    protected override void OnEnable()
    {
        // If the stack has no icon, the previous picture stays.
        Picture.Sprite = TargetStack.GetIconSprite() ?? Picture.Sprite;
        base.OnEnable();
    }

    static Task OnClickTip() => ScreenController.Screen<TaleTipScreen>().Show();
}
