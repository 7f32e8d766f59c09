using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>Shows the end of a season. The last rewards fly to their counters when the screen closes.</summary>
[SceneProvider(typeof(SeasonPassSceneProvider))]
public sealed class SeasonPassEndScreen : UIScreen, IScreenSetup<IReadOnlyList<ItemStack>>
{
    static readonly Lkey Header = "The walk is over";
    static readonly Lkey Awards = "This was still waiting for you.";
    static readonly Lkey NoAwards = "I checked twice: you've collected all your rewards.";

    readonly AwardCards _list = new();
    readonly GiftPanel _panel;

    public SeasonPassEndScreen()
    {
        _panel = new("victoria", _list, Close);
        Children = [_panel];
    }

    public BlockButton CollectButton => _panel.Button;

    public Task Setup(IReadOnlyList<ItemStack> rewards)
    {
        bool hasRewards = rewards.Count > 0;
        // Add merges rewards with the same content, so that each item gets only one card.
        _list.Hold(Array.Empty<ItemStack>().Add([.. rewards]));
        _panel.Button.Localized(hasRewards ? GlobalKeys.Collect : GlobalKeys.Ok);
        _panel.Show(Header, hasRewards ? Awards : NoAwards);
        return Task.CompletedTask;
    }

    protected internal override async Task OnClose()
    {
        // Must come before the closing animation, because the rewards start from their cards.
        _list.Drop();
        await base.OnClose();
    }

    /// <summary>Hides the progress bars, because they would cover the character above the panel.</summary>
    protected override void OnOpening() => ProgressWidgets.Instance?.Hide();
}
