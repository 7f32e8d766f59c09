using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows a quest about a building in the journal: its name, and the remaining building time or what the player has to do.</summary>
public sealed class StoryUpgradeBuildingView : UIComponent
{
    static readonly Lkey<LString, int> RequiredLevel = "[0]: reach level [1]";
    static readonly Lkey<LString, int> RequiredBuild = "To build: [0]";
    static readonly Lkey Ready = "Ready to open";

    readonly Label _header = Lettering.Plain("", 34).LeftAligned(25, spacing: 1).Sized(height: 44).In(Anchor.FillTop);

    // Both are at the same position, and only one of them is visible.
    readonly Label _desc = Lettering.Plain("", 27, Palette.Mocha).LeftAligned(20).At(0, 50, 400, 36);
    readonly Bar _progressBlock = new Bar(Tone.Honey, 36).At(0, 50, 330, 36);

    readonly DisplayTimer _timer;

    QuestStepProgress _stepData = null!;

    public StoryUpgradeBuildingView()
    {
        _timer = new() { progressBar = new(_progressBlock, ProgressBarFormat.Countdown), onTimer = UpdateStatus };
        With = [_timer];
        Children = [_header, _desc, _progressBlock];
    }

    HaveCityBuildingsStep Step => (HaveCityBuildingsStep)_stepData.step;

    public void Show(ClientQuestBehaviour quest, QuestStepProgress progress)
    {
        Object.Active = true;
        _stepData = progress;
        // A generic quest can run several times at once, each time about another building.
        _header.Localized(quest.data.isGeneric ? Step.GetSlotData(progress)?.caption : quest.data.caption);
        UpdateStatus();
    }

    public void Hide()
    {
        _timer.Stop();
        Object.Active = false;
    }

    /// <summary>Shows the remaining building time or what the player has to do. Shows neither if the task is done.</summary>
    void UpdateStatus()
    {
        _timer.Stop();
        int level = Step.GetLevel(_stepData);
        var building = FindBuilding();
        bool isDone = building?.level >= level;
        bool isInProgress = building is { BuildInProgress: true } && building.level + 1 == level;
        bool isCountingDown = isInProgress && !building!.stepTime.Passed;
        _progressBlock.Object.Active = isCountingDown;
        _desc.Object.Active = !isCountingDown && !isDone;
        if (isCountingDown)
            _timer.range = TimeRange.FromEnd(building!.stepTime, building.buildDuration);
        else if (isInProgress)
            _desc.Localized(Ready).Color = Tone.Leaf.Ink;
        else if (!isDone)
        {
            // Without data of the building, the name of the quest takes the place of its name.
            var caption = Step.GetSlotData(_stepData)?.caption ?? _header.Text;
            _desc.Localized((level == 1 ? RequiredBuild : RequiredLevel)[caption, level]).Color = Palette.Mocha;
        }
    }

    /// <summary>Returns the building that the task is about, which has level 0 until it is built. Null if all suitable lots are in locked districts.</summary>
    PlayerCitySlotBuilding? FindBuilding() =>
        Step.GetSlotId(_stepData) is not SceneId.None and var lot ? PlayerCity.InstanceReadonly.slots[lot] as PlayerCitySlotBuilding : null;
}
