using Corvane.Gui.Town;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Events;

/// <summary>Explains a perk or another award of the season, and when it becomes available. Skins can be tried on.</summary>
public sealed class SeasonPassPerkTooltip : TooltipBase
{
    const float MaxWidth = 420;

    static readonly Lkey<LString> MaxLevelText = "Highest level: [0]";
    static readonly Lkey<LString> NextLevelText = "Next level: [0]";
    static readonly Lkey LifeTime = "Until the season ends.";
    static readonly Lkey NeedsTicket = "For those with a ticket.";
    static readonly Lkey TryOn = "Try it on";

    readonly Label _titleText = Lettering.Plain("", 32), _descText = Text(), _nextLevelText = Text(), _untilSeasonEnds = Text(), _needsTicket = Text();
    readonly SeasonStageSectionIcon _sectionIcon = new(51);
    readonly Label _unlockStage = Lettering.Plain("", 30);
    readonly Panel _unlockStagePanel;

    /// <summary>The skin that the tooltip explains. It doesn't exist if the tooltip explains something else.</summary>
    ItemStack _skin;

    public SeasonPassPerkTooltip() : this(new Panel { With = [new Column { Gap = 8, FitsWidth = true, FitsHeight = true }] })
    {
    }

    SeasonPassPerkTooltip(Panel parts) : base(parts)
    {
        position = TooltipPosition.LeftOrRight;
        ShowButton = new BlockButton(Tone.Sky, radius: 20) { FontSize = 30, IgnoresDoubleClicks = true, Clicked = () => TryOnSkin().Forget() };
        ShowButton.Localized(TryOn).Sized(260, 72);
        _unlockStagePanel = new() { With = [new Row { Gap = 6, Align = new(.5f) }], Children = [_sectionIcon, _unlockStage] };
        _untilSeasonEnds.Localized(LifeTime);
        _needsTicket.Localized(NeedsTicket);
        parts.Add(_titleText, _descText, _nextLevelText, _untilSeasonEnds, _needsTicket, _unlockStagePanel, ShowButton);
    }

    /// <summary>The button that tries on a skin. Hidden for other awards.</summary>
    public BlockButton ShowButton { get; }

    /// <summary>Explains a perk.</summary>
    public void Show(UIRect target, PerkViewData data)
    {
        _skin = default;
        bool hasPass = SeasonPass.InstanceReadonly.progress is { HasGoldenPass: true };
        var level = data.IsMaxLevel ? MaxLevelText[data.GetAmount()]
            : data.CanUpgrade && data.IsActive ? NextLevelText[PerkViewData.GetAmountText(data.perk, data.Level + 1)] : null;
        Show(target, new Explanation(data.perk.caption, data.GetDescText())
        {
            Level = level,
            Stage = data.CanUpgrade ? data.NextStage : null,
            IsPerk = true,
            IsLocked = !hasPass
        });
    }

    /// <summary>Explains an award.</summary>
    public void Show(UIRect target, SeasonPassRewardsTab.AwardItemBaseData award)
    {
        var perk = award as SeasonPassRewardsTab.AwardPerkData;
        var items = award as SeasonPassRewardsTab.AwardStackData;
        _skin = award.Type == StackType.CitySlotSkin ? items!.award : default;
        var text = perk != null ? PerkViewData.GetDescription(perk.award, perk.perkLevel) : items?.award.GetSeasonPassDescription();
        Show(target, new Explanation(award.Name, text)
        {
            Stage = award.state == SeasonPassAwardView.AwardItemState.NotAvailable ? new(award.index, award.section) : null,
            IsPerk = perk != null,
            IsLocked = award.state == SeasonPassAwardView.AwardItemState.Locked
        });
    }

    static Label Text()
    {
        var text = Lettering.Sentence("", 26);
        text.MaxWidth = MaxWidth;
        return text;
    }

    void Show(UIRect target, Explanation content)
    {
        _titleText.Localized(content.Title);
        Set(_descText, content.Text);
        Set(_nextLevelText, content.Level);
        _untilSeasonEnds.Object.Active = content.IsPerk;
        _needsTicket.Object.Active = content.IsLocked;
        _unlockStagePanel.Object.Active = content.Stage != null;
        if (content.Stage is { } stage)
        {
            _unlockStage.Text = $"{stage.index}";
            _sectionIcon.Section = stage.section;
        }
        ShowButton.Object.Active = _skin.exists;
        Show(target, changeEvent: null);
    }

    static void Set(Label label, LString? text)
    {
        // Items without a description have an empty text, which must be hidden.
        if (text is Lkey { EmptyKey: true })
            text = null;
        label.Object.Active = text != null && $"{text}" != "";
        label.Localized(text);
    }

    /// <summary>Takes the player to the building and shows the skin on it.</summary>
    async Task TryOnSkin()
    {
        Close();
        var skin = _skin.citySlotSkin;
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
        /// <summary>The highest or next level of a perk.</summary>
        public LString? Level { get; init; }

        /// <summary>The stage that gives the award or the perk's next level.</summary>
        public PerkViewData.StageData? Stage { get; init; }

        public bool IsPerk { get; init; }

        /// <summary>Whether the player needs the golden pass.</summary>
        public bool IsLocked { get; init; }
    }
}
