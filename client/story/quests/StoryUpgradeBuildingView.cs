using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows in the journal the name of a quest about a building, and the required level or the remaining building time.</summary>
public sealed class StoryUpgradeBuildingView : UIComponent
{
    static readonly Lkey<LString, int> RequiredLevel = "[0]: reach level [1]";
    static readonly Lkey<LString, int> RequiredBuild = "To build: [0]";
    static readonly Lkey Ready = "Ready to open";

    readonly Label _header = StoryItemView.NewTitle(44);
    readonly Label _desc = Lettering.Plain("", 27, Palette.Mocha).LeftAligned(20).At(0, 50, 400, 36);
    readonly Bar _progressBlock = new Bar(Tone.Honey, 36).At(0, 50, 330, 36);
    readonly DisplayTimer _timer;
    QuestStepProgress _stepData = null!;

    public StoryUpgradeBuildingView()
    {
        _timer = new() { progressBar = new(_progressBlock, ProgressBarFormat.Countdown), onTimer = StopTimer };
        With = [_timer];
        Children = [_header, _desc, _progressBlock];
    }

    HaveCityBuildingsStep Step => (HaveCityBuildingsStep)_stepData.step;

    public void Show(ClientQuestBehaviour quest, QuestStepProgress progress)
    {
        Object.Active = true;
        _stepData = progress;
        _header.Localized(quest.data.isGeneric ? Step.GetSlotData(progress)?.caption : quest.data.caption);
        StopTimer();
    }

    public void Hide()
    {
        _timer.Stop();
        Object.Active = false;
    }

    /// <summary>Ends the countdown, and shows what comes next. Also called when the building time is over.</summary>
    void StopTimer()
    {
        _timer.Stop();
        UpdateStatus();
    }

    /// <summary>Shows the remaining building time, or what the player has to do. Shows neither if the building already has the required level.</summary>
    void UpdateStatus()
    {
        int level = Step.GetLevel(_stepData);
        var building = Step.GetSlotId(_stepData) is not SceneId.None and var id ? PlayerCity.InstanceReadonly.slots[id] as PlayerCitySlotBuilding : null;
        // Without data of the building, the text of the header takes the place of its name.
        var caption = Step.GetSlotData(_stepData)?.caption ?? _header.Text;
        bool isInProgress = building is { BuildInProgress: true } && building.level + 1 == level;
        bool isCounting = isInProgress && !building!.stepTime.Passed;
        _progressBlock.Object.Active = isCounting;
        _desc.Object.Active = !isCounting && (building?.level ?? 0) < level;
        if (isCounting)
            _timer.range = TimeRange.FromEnd(building!.stepTime, building.buildDuration);
        else if (isInProgress)
            _desc.Localized(Ready).Color = Tone.Leaf.Ink;
        else
            _desc.Localized((level == 1 ? RequiredBuild : RequiredLevel)[caption, level]).Color = Palette.Mocha;
    }
}
