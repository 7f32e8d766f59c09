using Corvane.Gui.Shell;
using Corvane.Kit;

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

    /// <param name="mainAward">The award that the player has taken.</param>
    /// <param name="goldenAwards">The golden awards up to the current stage, or null if the player has the golden pass.</param>
    /// <param name="flying">The amount that the counters leave out until the screen closes and the award flies to them.</param>
    public sealed record ViewData(
        SeasonPassRewardsTab.AwardItemBaseData mainAward, SeasonPassRewardsTab.AwardItemBaseData[]? goldenAwards, FakeStack? flying = null);

    public BlockButton CollectButton => _panel.Button;

    /// <summary>The golden awards on the screen. Empty if only the main award is shown.</summary>
    public IEnumerable<SeasonPassRewardsTab.AwardItemBaseData> GoldenAwards => _goldenAwards.Awards;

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
        if (_data.mainAward is SeasonPassRewardsTab.AwardStackData { award.stackType: not (StackType.FarmDecor or StackType.DropTable) } main)
            DropSystem.DropFrom(_award.Rect, [main.award], waitDelay: 0);
        await base.OnClose();
        _panel.Close();
    }

    protected override SoundData? openSound => SoundConfig.C.awardsScreenOpen;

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

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(176), Position = new(0, 26) } };
    readonly Label _text = Lettering.Plain("", 46);

    public SeasonPassAwardScreenView()
    {
        _text.Rect.Anchor = Anchor.Bottom;
        Children =
        [
            new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), 92), TakesPointers = false, Rect = { Size = new(184), Position = new(0, 26) } },
            _icon,
            _text
        ];
    }

    /// <summary>Returns whether the award's name is below its picture. True for single decorations and skins.</summary>
    public static bool ShowsName(SeasonPassRewardsTab.AwardItemBaseData data) =>
        data is SeasonPassRewardsTab.AwardStackData { HasCounter: false, award.stackType: not StackType.AvatarItem };

    public void SetData(SeasonPassRewardsTab.AwardItemBaseData data)
    {
        bool isAvatar = data is SeasonPassRewardsTab.AwardStackData { award.stackType: StackType.AvatarItem };
        _text.Localized(isAvatar ? avatarAwardText : ShowsName(data) ? data.Name : data.Count);
        data.ShowOn(_icon).Forget();
    }
}

/// <summary>One golden award in a row of several.</summary>
public sealed class SeasonPassAwardScreenGoldenView : UIComponent, IDataView<SeasonPassRewardsTab.AwardItemBaseData>
{
    const float Side = 150;

    readonly ShapeImage _bg = new() { TakesPointers = false };
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _counter = Lettering.Outlined("", 32), _skinName = Lettering.Plain("", 22).Centred();

    public SeasonPassAwardScreenGoldenView()
    {
        Rect.Size = new(Side, Side + 26);
        _skinName.MinFontSize = 14;
        _bg.Add(_icon.Sized(112, 112).On(Anchor.Center, y: 10), _counter.On(Anchor.Bottom, y: 28));
        Children = [_bg.Sized(Side, Side).In(Anchor.Top), _skinName.Sized(Side + 12, 30).On(Anchor.Bottom, y: 12)];
    }

    public void SetData(SeasonPassRewardsTab.AwardItemBaseData data)
    {
        _bg.Shape = new BlockShape(data.isGold ? SeasonPassAwardGoldenView.Gold with { Face = SeasonPassAwardGoldenView.Gold.Light } : Palette.Card, 24, 6);
        _counter.Object.Active = data is SeasonPassRewardsTab.AwardPerkData || data.HasCounter;
        _counter.Localized(data.Text);
        _skinName.Object.Active = data is SeasonPassRewardsTab.AwardStackData { award.stackType: StackType.CitySlotSkin };
        _skinName.Localized(data.Name);
        data.ShowOn(_icon).Forget();
    }
}
