using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Lists all experiments (A/B tests). If the player takes part in one, developers can change the player's group.</summary>
public sealed class ExperimentsCheats() : BaseCheatWidget(weight: 7)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (!ExpandButton(gui, "Experiments"))
            return;
        // Each id stands for an experiment and the player's group in it.
        ExperimentId[] active = [.. Experiments.InstanceReadonly.active];
        if (active.Length == 0)
            gui.Text("No active AB tests");
        foreach (var id in active)
            DrawGroups(gui, id.ToData()!, chosen: id.ToGroup());
        foreach (var experiment in CorvaneSharedLogic.All<ExperimentData>().Except(active.Select(id => id.ToData()!)))
            gui.DualLabel(experiment.name, GetStatus(experiment), LabelWidth);
    }

    void DrawGroups(DebugGui gui, ExperimentData experiment, int chosen)
    {
        using var row = gui.BeginHorizontalWithLabel(experiment.name, LabelWidth);
        for (int i = 0; i < experiment.groups; i++)
        {
            bool isClicked = gui.ChoiceButton($"{i + 1} [{experiment.groupNames[i]}]", isChosen: i == chosen);
            if (isClicked && i != chosen)
                ChangeABTest(experiment.ToExperimentId((uint)i)).Forget();
        }
    }

    async Task ChangeABTest(ExperimentId id)
    {
        UpdateLastUsedWidget();
        await new Experiments.ChangeGroup { id = id };
    }

    /// <summary>Returns why the player has no group in an experiment.</summary>
    static string GetStatus(ExperimentData experiment) => experiment switch
    {
        { enabled: false } => "DISABLED",
        { Data.freeze: true } => "FREEZE",
        { Data.mode: ExperimentGlobalData.GroupingMode.NewPlayer } => "FOR NEW PLAYER",
        // The player gets a group at the next login.
        { active: true } => $"WAITING from: {experiment.Data.start} to: {experiment.Data.end}",
        // The stored settings contain an unknown mode.
        _ => "WTF?",
    };
}
