using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows in the journal the name of a quest about a building, and the required level or the remaining building time.</summary>
public sealed class StoryUpgradeBuildingView : UIComponent
{
    static readonly Lkey<LString, int> RequiredLevel = "[0]: reach level [1]";
    static readonly Lkey<LString, int> RequiredBuild = "To build: [0]";
    static readonly Lkey Ready = "Ready to open";

    readonly Label _header = StoryItemView.NewTitle(44);
    readonly Label _desc = Lettering.Plain("", 27, Palette.Mocha).At(0, 50, 400, 36);
    readonly Bar _progressBlock = new Bar(Tone.Honey, 36).At(0, 50, 330, 36);
    readonly DisplayTimer _timer;
    HaveCityBuildingsStep? _step;
    QuestStepProgress? _stepData;

    public StoryUpgradeBuildingView()
    {
        _desc.Align = new(0, .5f);
        _desc.MinFontSize = 20;
        _desc.Wraps = true;
        _timer = new() { progressBar = new(_progressBlock, ProgressBarFormat.Countdown), onTimer = StopTimer };
        With = [_timer];
        Children = [_header, _desc, _progressBlock];
    }

    public void Show(ClientQuestBehaviour quest, QuestStepProgress progress)
    {
        Object.Active = true;
        (_step, _stepData) = ((HaveCityBuildingsStep)progress.step, progress);
        _header.Localized(quest.data.isGeneric ? _step.GetSlotData(progress)?.caption : quest.data.caption);
        StopTimer();
    }

    public void Hide()
    {
        _timer.Stop();
        Object.Active = false;
    }

    void StopTimer()
    {
        _timer.Stop();
        UpdateStatus();
    }

    void UpdateStatus()
    {
        int level = _step!.GetLevel(_stepData);
        var building = _step.GetSlotId(_stepData) is not SceneId.None and var id ? PlayerCity.InstanceReadonly.slots[id] as PlayerCitySlotBuilding : null;
        bool isComing = building is { BuildInProgress: true } && building.level + 1 == level;
        bool isCounting = isComing && !building!.stepTime.Passed;
        _progressBlock.Object.Active = isCounting;
        _desc.Object.Active = !isCounting && (building?.level ?? 0) < level;
        _desc.Localized(isComing ? Ready : (level == 1 ? RequiredBuild : RequiredLevel)[_step.GetSlotData(_stepData)?.caption ?? _header.Text, level]);
        _desc.Color = isComing ? Tone.Leaf.Ink : Palette.Mocha;
        if (isCounting)
            _timer.range = TimeRange.FromEnd(building!.stepTime, building.buildDuration);
    }
}
