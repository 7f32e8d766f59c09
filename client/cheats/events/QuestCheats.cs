using Corvane.Gui.Story;
using Corvane.Services;

namespace Cheats;

/// <summary>Lists the player's quests in a window, in which developers can complete them.</summary>
public static class QuestCheats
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

    /// <summary>Provides the player's active quests for the grid window, by category.</summary>
    sealed class QuestsContext : WindowContextWithCategory<QuestData>
    {
        const string All = "All";
        const int MaxCaptionLength = 15;

        public QuestsContext() => UpdateQuests();

        public override int ColCount => 5;

        public override Vector2 ItemSize => new(150, 170);

        public void UpdateQuests()
        {
            Clear();
            AddCategory(All, []);
            var season = SeasonPass.InstanceReadonly.progress;
            if (season != null)
            {
                AddQuests("SeasonPass Daily", season.dailyQuests.quests.Select(state => state.id), QuestType.SeasonPassDaily);
                AddQuests("SeasonPass Long", season.activeLongTermQuests, QuestType.SeasonPassLong);
            }
            AddQuests(season == null ? "Quests" : "Other", Quests.InstanceReadonly.progress.Keys, QuestType.Default);
        }

        protected override (Sprite? Picture, string Text) CreateContent(QuestData quest)
        {
            var picture = App.Assets.Get<Sprite>(QuestPicture.GetIcon(quest.FirstTask));
            var data = quest.Progress.data;
            string caption = data.caption.ToString();
            if (caption.Length > MaxCaptionLength)
                caption = caption[..MaxCaptionLength] + "...";
            return (picture, $"{caption}\n({data.assetName})");
        }

        /// <summary>Adds a category with those of the quests that are active and not in an earlier category. Also adds them to "All".</summary>
        void AddQuests(string category, IEnumerable<QuestId> ids, QuestType type)
        {
            var others = ids.Except(GetItems(All).Select(quest => quest.Id));
            var active = others.Select(Quests.InstanceReadonly.GetProgress).OfType<QuestProgress>();
            foreach (var quest in AddCategory(category, active.Select(progress => new QuestData(progress.questId, progress, type))))
                AddItem(quest, All);
        }
    }

    /// <summary>The kind of a quest: one outside the season, one of the season for a single day, or one that stays until the season's end.</summary>
    enum QuestType { Default, SeasonPassDaily, SeasonPassLong }

    /// <summary>A quest that was active when the window listed it. It may have ended since.</summary>
    sealed record QuestData(QuestId Id, QuestProgress Progress, QuestType Type)
    {
        /// <summary>The first task of the quest. It determines which cheat the quest has. Null if the quest has no tasks.</summary>
        public QuestStep? FirstTask { get; } = Progress.data.elements.FirstOrDefault();

        /// <summary>Returns the text that the window shows instead of a cheat, or null if the quest can have a cheat.</summary>
        /// <remarks>The season itself completes its quests that are "Ready". Daily quests are "Expired" if their day ended before they were done.</remarks>
        public string? GetEndState() => Type switch
        {
            _ when Quests.InstanceReadonly.GetProgress(Id) == null => "Not active",
            QuestType.SeasonPassDaily when SeasonPass.InstanceReadonly.progress?.dailyQuests.CanCompleteQuest(Id) == true => "Ready",
            QuestType.SeasonPassDaily when SeasonPass.InstanceReadonly.progress?.dailyQuests.CanUpdateProgress(Id) == false => "Expired",
            QuestType.SeasonPassLong when Progress.CanComplete => "Ready",
            _ => null,
        };
    }
}
