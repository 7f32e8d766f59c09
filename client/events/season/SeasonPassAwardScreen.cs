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

    /// <param name="goldenAwards">The golden awards up to the current stage, or null if the player has the golden pass.</param>
    /// <param name="flying">The amount that the counters leave out until the screen closes and the award flies to them.</param>
    public sealed record ViewData(
        SeasonPassRewardsTab.AwardItemBaseData mainAward, SeasonPassRewardsTab.AwardItemBaseData[]? goldenAwards, FakeStack? flying = null);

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
        _panel.Show(Header, SeasonPassAwardScreenView.ShowsName(data.mainAward) ? null : data.mainAward.Name);
        return Task.CompletedTask;
    }

    protected internal override async Task OnClose()
    {
        _data.flying?.Dispose();
        // The player places decorations at once, and chests open automatically, so neither flies to a counter.
        bool flies = _data.mainAward.Type is not (StackType.FarmDecor or StackType.DropTable);
        if (flies && _data.mainAward is SeasonPassRewardsTab.AwardStackData main)
            DropSystem.DropFrom(_award.Rect, [main.award], waitDelay: 0);
        await base.OnClose();
        _panel.Close();
    }

    protected override Task PlayOpenAnim()
    {
        // The widgets of finished tasks would cover the award.
        ProgressWidgets.Instance?.Hide();
        _panel.Open();
        return base.PlayOpenAnim();
    }
}

/// <summary>The large picture of the award that the player has taken.</summary>
public sealed class SeasonPassAwardScreenView : UIComponent, IDataView<SeasonPassRewardsTab.AwardItemBaseData>
{
    static readonly Lkey avatarAwardText = new("UI.NewAvatarUnlocked", "A new face for you");

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _text = Lettering.Plain("", 46);

    public SeasonPassAwardScreenView()
    {
        var plate = new PlateShape(Color.Hex(0xEFF5D4), 92).Drawn();
        plate.Add(_icon.Sized(176, 176));
        Children = [plate.Sized(184, 184).On(Anchor.Center, y: 26), _text.In(Anchor.Bottom)];
    }

    /// <summary>Returns whether the award's name is below its picture. True for single decorations and skins.</summary>
    public static bool ShowsName(SeasonPassRewardsTab.AwardItemBaseData data) =>
        data is { HasCounter: false, Type: not (null or StackType.AvatarItem) };

    public void SetData(SeasonPassRewardsTab.AwardItemBaseData data)
    {
        _text.Localized(data.Type == StackType.AvatarItem ? avatarAwardText : ShowsName(data) ? data.Name : data.Count);
        data.ShowOn(_icon).Forget();
    }
}
