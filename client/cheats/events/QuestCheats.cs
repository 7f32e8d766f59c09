using Corvane.Services;

namespace Cheats;

/// <summary>Completes quests or their tasks.</summary>
public static partial class QuestCheats
{
    public static void DebugGUI(DebugGui gui)
    {
        if (Quests.InstanceReadonly.progress.Count > 0 && gui.Button("Complete Quests"))
            DebugView.ShowGridWindow<QuestsContext, QuestData>(new(), DrawCell);
    }

    static void DrawCell(DebugGui gui, string category, QuestData quest, QuestsContext context)
    {
        if (quest.Step is not { } step)
            return;
        var color = quest.Progress.CanComplete ? new Color(.3f, 1, .3f, 1) : new Color(1, .4f, .4f, 1);
        gui.Text($"{quest.Progress.GetProgress():0.#} / {quest.Progress.GetTargetValue():0.#}", color);
        bool isActive = Quests.InstanceReadonly.GetProgress(quest.Id) != null;
        if (!isActive)
            gui.Text("Not active");
        else if (quest.GetSeasonState() is { } state)
            gui.Text(state);
        else if (step.step.CanForceReachTargetValue)
        {
            if (gui.Button("Reach Target"))
                Send(new Cheat.ForceReachQuestTargetValue { questId = quest.Id }, context).Forget();
        }
        else if (gui.Button("Complete"))
            Send(new Cheat.CompleteQuest { questId = quest.Id }, context).Forget();
    }

    static async Task Send(Cheat.CheatRequest request, QuestsContext context)
    {
        await request;
        context.UpdateQuests();
    }

    /// <summary>The list to which a quest belongs: those of the season pass for one day or the whole season, or all others.</summary>
    enum QuestType { Default, SeasonPassDaily, SeasonPassLong }

    sealed record QuestData(QuestId Id, QuestProgress Progress, QuestType Type)
    {
        /// <summary>The first task of the quest. It determines which cheats the quest has. Null if the quest has no tasks.</summary>
        public QuestStepProgress? Step { get; } = Progress.data.elements is [var first, ..] ? Progress.GetStep(first) : null;

        /// <summary>Returns "Ready" or "Expired" if this is a quest of the season pass that can no longer advance, otherwise null.</summary>
        public string? GetSeasonState() => Type switch
        {
            QuestType.SeasonPassLong when Progress.CanComplete => "Ready",
            QuestType.SeasonPassDaily when SeasonPass.InstanceReadonly.progress?.dailyQuests is { } daily && !daily.CanUpdateProgress(Id) =>
                daily.CanCompleteQuest(Id) ? "Ready" : "Expired",
            _ => null,
        };
    }
}
