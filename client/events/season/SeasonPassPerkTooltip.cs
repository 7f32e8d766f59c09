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

    readonly Label _titleText = Lettering.Plain("", 32), _descText = Text(), _nextLevelText = Text(), _perkLifeTimeTip = Text(), _inactiveState = Text();
    readonly SeasonStageSectionIcon _sectionIcon = new(51);
    readonly Label _unlockStage = Lettering.Plain("", 30);
    readonly Panel _unlockStagePanel;

    public SeasonPassPerkTooltip()
    {
        var parts = new Column { Gap = 8, FitsWidth = true, FitsHeight = true };
        position = TooltipPosition.LeftOrRight;
        ShowButton = new BlockButton(Tone.Sky, radius: 20) { FontSize = 30, IgnoresDoubleClicks = true }.Localized(TryOn).Sized(260, 72);
        _unlockStagePanel = new() { With = [new Row { Gap = 6, Align = new(.5f) }], Children = [_sectionIcon, _unlockStage] };
        _perkLifeTimeTip.Localized(LifeTime);
        _inactiveState.Localized(NeedsTicket);
        parts.Add(_titleText, _descText, _nextLevelText, _perkLifeTimeTip, _inactiveState, _unlockStagePanel, ShowButton);
        Bubble.Add(parts);
    }

    public BlockButton ShowButton { get; }

    public void Show(UIRect target, PerkViewData data) =>
        Show(target, new Explanation(data.perk.caption, data.GetDescText())
        {
            Level = DescribeLevel(data),
            Stage = data.CanUpgrade ? data.NextStage : null,
            IsPerk = true,
            IsLocked = SeasonPass.InstanceReadonly.progress is not { HasGoldenPass: true }
        });

    public void Show(UIRect target, SeasonPassRewardsTab.AwardItemBaseData award) =>
        Show(target, new Explanation(award.Name, award.Description)
        {
            Stage = award.state == SeasonPassAwardView.AwardItemState.NotAvailable ? new(award.index, award.section) : null,
            IsPerk = award is SeasonPassRewardsTab.AwardPerkData,
            IsLocked = award.state == SeasonPassAwardView.AwardItemState.Locked,
            Skin = award is SeasonPassRewardsTab.AwardStackData { award: { stackType: StackType.CitySlotSkin } item } ? item.citySlotSkin : null
        });

    /// <summary>Describes the perk's highest level if the player has it. Otherwise the next one, or null if the player can't get it.</summary>
    static LString? DescribeLevel(PerkViewData data) =>
        data.IsMaxLevel ? MaxLevelText[data.GetAmount()]
        : data.CanUpgrade && data.IsActive ? NextLevelText[PerkViewData.GetAmountText(data.perk, data.Level + 1)]
        : null;

    static Label Text() => Lettering.Sentence("", 26).WrappedAt(420);

    void Show(UIRect target, Explanation content)
    {
        _titleText.Localized(content.Title);
        Set(_descText, content.Text);
        Set(_nextLevelText, content.Level);
        _perkLifeTimeTip.Object.Active = content.IsPerk;
        _inactiveState.Object.Active = content.IsLocked;
        _unlockStagePanel.Object.Active = content.Stage != null;
        if (content.Stage is { } stage)
        {
            _unlockStage.Text = $"{stage.index}";
            _sectionIcon.Section = stage.section;
        }
        ShowButton.Object.Active = content.Skin != null;
        ShowButton.Clicked = () => OnShowCitySkin(content.Skin!).Forget();
        Show(target, changeEvent: null);
    }

    static void Set(Label label, LString? text)
    {
        label.Localized(text);
        label.Object.Active = label.Text != "";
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

    /// <summary>The content of the tooltip. Lines without content are hidden.</summary>
    sealed record Explanation(LString Title, LString? Text)
    {
        public LString? Level { get; init; }
        public bool IsPerk { get; init; }
        public bool IsLocked { get; init; }

        /// <summary>The stage that gives the award or the perk's next level.</summary>
        public PerkViewData.StageData? Stage { get; init; }

        /// <summary>The skin that the player can try on. Null for other awards.</summary>
        public CitySlotSkinData? Skin { get; init; }
    }
}
