using Corvane.Gui.Town;
using Corvane.Services;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Events;

/// <summary>Explains a perk or another award of the season, and when it becomes available. Skins can be tried on.</summary>
public sealed class SeasonPassPerkTooltip : TooltipBase
{
    static readonly Lkey<LString> MaxLevelText = "Highest level: [0]";
    static readonly Lkey<LString> NextLevelText = "Next level: [0]";
    static readonly Lkey LifeTime = "Until the season ends.";
    static readonly Lkey NeedsTicket = "For those with a ticket.";
    static readonly Lkey TryOn = "Try it on";

    readonly Label _titleText = Lettering.Plain("", 32);
    readonly Label _descText = Text(), _nextLevelText = Text();

    /// <summary>The hints that perks end with the season, and that the award needs the golden pass.</summary>
    readonly Label _perkLifeTimeTip = Text().Localized(LifeTime), _inactiveState = Text().Localized(NeedsTicket);

    readonly SeasonStageSectionIcon _sectionIcon = new(51);
    readonly Label _unlockStage = Lettering.Plain("", 30);
    readonly Row _unlockStagePanel;

    public SeasonPassPerkTooltip()
    {
        position = TooltipPosition.LeftOrRight;
        _unlockStagePanel = new() { Gap = 6, Align = new(.5f), Children = [_sectionIcon, _unlockStage] };
        ShowButton = new BlockButton(Tone.Sky, radius: 20) { FontSize = 30, IgnoresDoubleClicks = true }.Localized(TryOn).Sized(260, 72);
        Bubble.Add(new Column
        {
            Gap = 8,
            FitsWidth = true,
            FitsHeight = true,
            Children = [_titleText, _descText, _nextLevelText, _perkLifeTimeTip, _inactiveState, _unlockStagePanel, ShowButton]
        });
    }

    public BlockButton ShowButton { get; }

    public void Show(UIRect target, PerkViewData data)
    {
        _titleText.Localized(data.perk.caption);
        ShowLine(_descText, data.GetDescText());
        ShowLine(_nextLevelText, DescribeLevel(data));
        _perkLifeTimeTip.Object.Active = true;
        _inactiveState.Object.Active = SeasonPass.InstanceReadonly.progress is not { HasGoldenPass: true };
        ShowStage(data.CanUpgrade ? data.NextStage : null);
        ShowButton.Object.Active = false;
        Show(target, changeEvent: null);
    }

    public void Show(UIRect target, SeasonPassRewardsTab.AwardItemBaseData award)
    {
        var skin = award is SeasonPassRewardsTab.AwardStackData { award: { stackType: StackType.CitySlotSkin } item } ? item.citySlotSkin : null;
        _titleText.Localized(award.Name);
        ShowLine(_descText, award.Description);
        ShowLine(_nextLevelText, text: null);
        _perkLifeTimeTip.Object.Active = award is SeasonPassRewardsTab.AwardPerkData;
        _inactiveState.Object.Active = award.state == SeasonPassAwardView.AwardItemState.Locked;
        ShowStage(award.state == SeasonPassAwardView.AwardItemState.NotAvailable ? new(award.index, award.section) : null);
        ShowButton.Object.Active = skin != null;
        ShowButton.Clicked = () => OnShowCitySkin(skin!).Forget();
        Show(target, changeEvent: null);
    }

    /// <summary>Describes the perk's highest level if the player has it. Otherwise the next one, or null if the player can't get it.</summary>
    static LString? DescribeLevel(PerkViewData data) =>
        data.IsMaxLevel ? MaxLevelText[data.GetAmount()]
        : data.CanUpgrade && data.IsActive ? NextLevelText[PerkViewData.GetAmountText(data.perk, data.Level + 1)]
        : null;

    static Label Text() => Lettering.Sentence("", 26).WrappedAt(420);

    /// <summary>Shows a text, or hides its line if the text is null or empty.</summary>
    static void ShowLine(Label label, LString? text)
    {
        label.Localized(text);
        label.Object.Active = label.Text != "";
    }

    /// <summary>Shows which stage gives the award or the perk's next level. Null hides this.</summary>
    void ShowStage(PerkViewData.StageData? stage)
    {
        _unlockStagePanel.Object.Active = stage != null;
        if (stage == null)
            return;
        _unlockStage.Text = $"{stage.index}";
        _sectionIcon.Section = stage.section;
    }

    /// <summary>Shows the skin on its building in the town. Does nothing without such a building, or if another screen is open.</summary>
    async Task OnShowCitySkin(CitySlotSkinData skin)
    {
        Close();
        if (GameScenePlayerCity.Get()?.GetSlot(skin) is not { } slot
            || ScreenController.Instance.Peek() is not { screenType: ScreenType.SeasonPass and var source })
            return;
        await ScreenController.LeaveFor(() =>
        {
            _ = WorldController.Instance!.CameraController.MoveCameraTo(slot.Object.WorldPosition);
            return ScreenController.Screen<SkinScreen>().Show(new SkinScreen.Data(slot, skin));
        });
        AnalyticsEvent.SkinPreview(skin, slot.sceneId, source, LocationType.SeasonPass).ClientTrack();
    }
}
