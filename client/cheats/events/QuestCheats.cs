using Corvane.Services;

namespace Cheats;

/// <summary>Lists the player's quests in a window, in which developers can complete them. QuestCheats.Context.cs collects the quests.</summary>
public static partial class QuestCheats
{
    public static void DebugGUI(DebugGui gui)
    {
        if (Quests.InstanceReadonly.progress.Count > 0 && gui.Button("Complete Quests"))
            DebugView.ShowGridWindow<QuestsContext, QuestData>(new(), DrawCell);
    }

    static void DrawCell(DebugGui gui, string category, QuestData quest, QuestsContext context)
    {
        // Without tasks, there is no progress that could be shown or changed.
        if (quest.FirstTask is not { } task)
            return;
        var color = quest.Progress.CanComplete ? new Color(.3f, 1, .3f, 1) : new Color(1, .4f, .4f, 1);
        gui.Text($"{quest.Progress.GetProgress():0.#} / {quest.Progress.GetTargetValue():0.#}", color);
        if (quest.GetEndState() is { } state)
            gui.Text(state);
        else if (task.CanForceReachTargetValue)
        {
            if (gui.Button("Reach Target"))
                Send(new Cheat.ForceReachQuestTargetValue { questId = quest.Id }, context).Forget();
        }
        // The progress of some tasks, such as owning a building, is calculated and can't be set. Their quest is completed at once instead.
        else if (gui.Button("Complete"))
            Send(new Cheat.CompleteQuest { questId = quest.Id }, context).Forget();
    }

    static async Task Send(Cheat.CheatRequest request, QuestsContext context)
    {
        await request;
        context.UpdateQuests();
    }
}
