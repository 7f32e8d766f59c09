using Corvane.Gui.Story;
using Corvane.Services;

namespace Cheats;

/// <summary>Completes quests or their tasks.</summary>
public static class QuestCheats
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
        bool isDone = quest.Progress.CanComplete;
        gui.Text($"{quest.Progress.GetProgress():0.#} / {quest.Progress.GetTargetValue():0.#}", isDone ? new Color(.3f, 1, .3f, 1) : new Color(1, .4f, .4f, 1));
        if (Quests.InstanceReadonly.GetProgress(quest.Id) == null)
            gui.Text("Not active");
        else if (quest.GetSeasonState() is { } state)
            gui.Text(state);
        else if (step.step.CanForceReachTargetValue ? gui.Button("Reach Target") : gui.Button("Complete"))
            Send(quest, context).Forget();
    }

    static async Task Send(QuestData quest, QuestsContext context)
    {
        if (quest.Step!.step.CanForceReachTargetValue)
            await new Cheat.ForceReachQuestTargetValue { questId = quest.Id };
        else
            await new Cheat.CompleteQuest { questId = quest.Id };
        context.UpdateQuests();
    }

    enum QuestType
    {
        Default = 0,
        SeasonPassDaily = 1,
        SeasonPassLong = 2,
    }

    sealed record QuestData(QuestId Id, QuestProgress Progress, QuestType Type)
    {
        /// <summary>The first task of the quest. It determines which cheats the quest has. Null if the quest has no tasks.</summary>
        public QuestStepProgress? Step { get; } = Progress.data.elements is [var first, ..] ? Progress.GetStep(first) : null;

        /// <summary>Returns "Ready" or "Expired" if this is a quest of the season pass that can no longer advance, otherwise null.</summary>
        public string? GetSeasonState()
        {
            if (Type == QuestType.SeasonPassLong)
                return Progress.CanComplete ? "Ready" : null;
            if (Type != QuestType.SeasonPassDaily || SeasonPass.InstanceReadonly.progress?.dailyQuests is not { } daily || daily.CanUpdateProgress(Id))
                return null;
            return daily.CanCompleteQuest(Id) ? "Ready" : "Expired";
        }
    }

    sealed class QuestsContext : WindowContextWithCategory<QuestData>
    {
        const int CaptionLength = 15;

        public QuestsContext() => UpdateQuests();

        public override int ColCount => 5;

        public override Vector2 ItemSize => new(150, 170);

        public void UpdateQuests()
        {
            Clear();
            AddCategory("All", []);
            var known = new HashSet<QuestId>();
            var season = SeasonPass.InstanceReadonly.progress;
            if (season != null)
            {
                Add("SeasonPass Daily", season.dailyQuests.quests.Select(state => state.id), QuestType.SeasonPassDaily, known);
                Add("SeasonPass Long", season.activeLongTermQuests, QuestType.SeasonPassLong, known);
            }
            Add(season == null ? "Quests" : "Other", Quests.InstanceReadonly.progress.Keys, QuestType.Default, known);
        }

        protected override (Sprite? Picture, string Text) CreateContent(QuestData quest)
        {
            string caption = quest.Progress.data.caption.ToString()!;
            if (caption.Length > CaptionLength)
                caption = caption[..CaptionLength] + "...";
            return (
                App.Assets.Get<Sprite>(QuestPicture.GetIcon(quest.Progress.data.elements.FirstOrDefault())),
                $"{caption}\n({quest.Progress.data.assetName})");
        }

        void Add(string category, IEnumerable<QuestId> ids, QuestType type, HashSet<QuestId> known)
        {
            AddCategory(category, []);
            foreach (var id in ids)
            {
                if (Quests.InstanceReadonly.GetProgress(id) is not { } progress || !known.Add(id))
                    continue;
                var quest = new QuestData(id, progress, type);
                AddItem(quest, category);
                AddItem(quest, "All");
            }
        }
    }
}
