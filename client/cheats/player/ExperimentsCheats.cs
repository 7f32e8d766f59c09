using Corvane.Services;

namespace Cheats.Widgets;

public sealed class ExperimentsCheats() : BaseCheatWidget(weight: 7)
{
    bool _isOpen;

    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("Experiments"))
            _isOpen = !_isOpen;
        if (!_isOpen)
            return;
        var active = Experiments.InstanceReadonly.active.ToList();
        if (active.Count == 0)
            gui.Text("No active AB tests");
        foreach (var id in active)
            if (id.ToData() is { } experiment)
                DrawGroups(gui, experiment, id);
        foreach (var experiment in CorvaneSharedLogic.All<ExperimentData>().Where(experiment => !active.Exists(id => experiment.Equals(id.ToData()))))
            gui.DualLabel(experiment.name, GetStatus(experiment), LabelWidth);
    }

    void DrawGroups(DebugGui gui, ExperimentData experiment, ExperimentId id)
    {
        using var row = gui.BeginHorizontalWithLabel(experiment.name, LabelWidth);
        for (int i = 0; i < experiment.groups; i++)
        {
            bool isChosen = i == id.ToGroup();
            if (gui.Button($"{i + 1} [{experiment.groupNames[i]}]", isChosen ? Color.Hex(0x2C7A3A) : null) && !isChosen)
                ChangeABTest(experiment.ToExperimentId((uint)i)).Forget();
        }
    }

    async Task ChangeABTest(ExperimentId id)
    {
        UpdateLastUsedWidget();
        await new Experiments.ChangeGroup { id = id };
    }

    static string GetStatus(ExperimentData experiment) => experiment switch
    {
        { enabled: false } => "DISABLED",
        { Data.freeze: true } => "FREEZE",
        { Data.mode: ExperimentGlobalData.GroupingMode.NewPlayer } => "FOR NEW PLAYER",
        { active: true } => $"WAITING from: {experiment.Data.start} to: {experiment.Data.end}",
        _ => "WTF?",
    };
}
