using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>Shows an award that the player has taken. Without a golden pass, it also shows the golden awards that the player has missed so far.</summary>
[SceneProvider(typeof(SeasonPassSceneProvider))]
public sealed class SeasonPassAwardScreen : UIScreen, IRewardScreen, IScreenSetup<SeasonPassAwardScreen.ViewData>
{
    const float Width = 1000, MainHeight = 240, Gap = 16;

    static readonly Lkey Header = "A gift from the lantern";
    static readonly Lkey GoldenSide = "So far on the golden side:";

    readonly SeasonPassAwardScreenView _award = new();
    readonly SeasonPassGoldenRow _goldenAwards = new(GoldenSide, Width);
    readonly Panel _content = new();
    readonly GiftPanel _panel;
    ViewData _data = null!;

    public SeasonPassAwardScreen()
    {
        _content.Add(_award.Sized(Width, MainHeight).In(Anchor.Top), _goldenAwards.In(Anchor.Bottom));
        _panel = new("victoria", _content, Close);
        Children = [_panel];
    }

    public BlockButton CollectButton => _panel.Button;

    /// <summary>The golden awards on the screen. Empty if only the main award is shown.</summary>
    public IEnumerable<SeasonPassRewardsTab.AwardItemBaseData> GoldenAwards => _goldenAwards.Awards;

    protected override SoundData? openSound => SoundConfig.C.awardsScreenOpen;

    public Task Setup(ViewData data)
    {
        _data = data;
        _award.SetData(data.mainAward);
        _goldenAwards.SetData(data.goldenAwards ?? []);
        // SetData has hidden the row if there are no golden awards.
        _content.Rect.Size = new(Width, _goldenAwards.Object.Active ? MainHeight + Gap + SeasonPassGoldenRow.Height : MainHeight);
        // The name is either below the award's picture or in the panel.
        _panel.Show(Header, SeasonPassAwardScreenView.ShowsName(data.mainAward) ? null : data.mainAward.Name);
        return Task.CompletedTask;
    }

    protected internal override async Task OnClose()
    {
        _data.flying?.Dispose();
        // The player places decorations at once, and chests open automatically, so neither flies to a counter.
        if (_data.mainAward is SeasonPassRewardsTab.AwardStackData { award: { stackType: not (StackType.FarmDecor or StackType.DropTable) } main })
            DropSystem.DropFrom(_award.Rect, [main], waitDelay: 0);
        await base.OnClose();
    }

    /// <summary>Hides the progress bars, because they would cover the character above the panel.</summary>
    protected override void OnOpening() => ProgressWidgets.Instance?.Hide();

    /// <param name="mainAward">The award that the player has taken.</param>
    /// <param name="goldenAwards">The golden awards up to the current stage, or null if the player has the golden pass.</param>
    /// <param name="flying">The amount that the counters leave out until the screen closes and the award flies to them.</param>
    public sealed record ViewData(
        SeasonPassRewardsTab.AwardItemBaseData mainAward, SeasonPassRewardsTab.AwardItemBaseData[]? goldenAwards, FakeStack? flying = null);
}
