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

    public void Show(UIRect target, PerkViewData data) => ShowContent(target, new(
        data.perk.caption,
        data.GetDescText(),
        IsPerk: true,
        NeedsPass: SeasonPass.InstanceReadonly.progress is not { HasGoldenPass: true },
        Stage: data.CanUpgrade ? data.NextStage : null,
        LevelText: DescribeLevel(data)));

    public void Show(UIRect target, SeasonPassRewardsTab.AwardItemBaseData award) => ShowContent(target, new(
        award.Name,
        award.Description,
        IsPerk: award is SeasonPassRewardsTab.AwardPerkData,
        NeedsPass: award.state == SeasonPassAwardView.AwardItemState.Locked,
        Stage: award.state == SeasonPassAwardView.AwardItemState.NotAvailable ? new(award.index, award.section) : null,
        Skin: award is SeasonPassRewardsTab.AwardStackData { award: { stackType: StackType.CitySlotSkin } item } ? item.citySlotSkin : null));

    /// <summary>Describes the perk's next level, or the highest one if the player has it. Returns null if the player doesn't have the perk yet.</summary>
    static LString? DescribeLevel(PerkViewData data) =>
        data.IsMaxLevel ? MaxLevelText[data.GetAmount()]
        : data.CanUpgrade && data.IsActive ? NextLevelText[PerkViewData.GetAmountText(data.perk, data.Level + 1)]
        : null;

    static Label Text() => Lettering.Sentence("", 26).WrappedAt(420);

    void ShowContent(UIRect target, Content content)
    {
        _titleText.Localized(content.Name);
        ShowLine(_descText, content.Description);
        ShowLine(_nextLevelText, content.LevelText);
        _perkLifeTimeTip.Object.Active = content.IsPerk;
        _inactiveState.Object.Active = content.NeedsPass;
        _unlockStagePanel.Object.Active = content.Stage != null;
        _unlockStage.Text = $"{content.Stage?.index}";
        _sectionIcon.Section = content.Stage?.section ?? default;
        ShowButton.Object.Active = content.Skin != null;
        ShowButton.Clicked = content.Skin is { } skin ? () => OnShowCitySkin(skin).Forget() : null;
        Show(target, changeEvent: null);
    }

    static void ShowLine(Label label, LString? text)
    {
        label.Localized(text);
        label.Object.Active = label.Text != "";
    }

    /// <summary>Closes the tooltip and, if possible, shows the skin on its building in the town.</summary>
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

    /// <summary>What the tooltip says. It hides the parts for everything that is null or false.</summary>
    /// <param name="Stage">The stage that gives the award or the perk's next level.</param>
    sealed record Content(
        LString Name, LString Description, bool IsPerk, bool NeedsPass, PerkViewData.StageData? Stage,
        LString? LevelText = null, CitySlotSkinData? Skin = null);
}
