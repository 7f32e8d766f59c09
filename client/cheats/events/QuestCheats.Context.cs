using Corvane.Gui.Story;
using Corvane.Services;

namespace Cheats;

public static partial class QuestCheats
{
    /// <summary>Provides the player's quests for the grid window, by category.</summary>
    sealed class QuestsContext : WindowContextWithCategory<QuestData>
    {
        const string All = "All";
        const int CaptionLength = 15;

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
                Add("SeasonPass Daily", season.dailyQuests.quests.Select(state => state.id), QuestType.SeasonPassDaily);
                Add("SeasonPass Long", season.activeLongTermQuests, QuestType.SeasonPassLong);
            }
            Add(season == null ? "Quests" : "Other", Quests.InstanceReadonly.progress.Keys, QuestType.Default);
        }

        protected override (Sprite? Picture, string Text) CreateContent(QuestData quest)
        {
            var data = quest.Progress.data;
            string caption = data.caption.ToString()!;
            if (caption.Length > CaptionLength)
                caption = caption[..CaptionLength] + "...";
            return (App.Assets.Get<Sprite>(QuestPicture.GetIcon(data.elements.FirstOrDefault())), $"{caption}\n({data.assetName})");
        }

        /// <summary>Adds a category with those of the quests that are active and not yet in another category.</summary>
        void Add(string category, IEnumerable<QuestId> ids, QuestType type)
        {
            AddCategory(category, []);
            foreach (var id in ids)
            {
                bool isKnown = GetItems(All).Any(known => known.Id == id);
                if (isKnown || Quests.InstanceReadonly.GetProgress(id) is not { } progress)
                    continue;
                var quest = new QuestData(id, progress, type);
                AddItem(quest, category);
                AddItem(quest, All);
            }
        }
    }

    /// <summary>The list to which a quest belongs: those of the season pass for one day or the whole season, or all others.</summary>
    enum QuestType { Default, SeasonPassDaily, SeasonPassLong }

    sealed record QuestData(QuestId Id, QuestProgress Progress, QuestType Type)
    {
        /// <summary>The first task of the quest. It determines which cheat the quest has. Null if the quest has no tasks.</summary>
        public QuestStep? FirstTask { get; } = Progress.data.elements.FirstOrDefault();

        /// <summary>Returns "Not active", "Ready" or "Expired" for quests that can't be completed here, otherwise null.</summary>
        public string? GetEndState() => Quests.InstanceReadonly.GetProgress(Id) == null ? "Not active" : Type switch
        {
            QuestType.SeasonPassLong when Progress.CanComplete => "Ready",
            QuestType.SeasonPassDaily when SeasonPass.InstanceReadonly.progress?.dailyQuests is { } daily && !daily.CanUpdateProgress(Id) =>
                daily.CanCompleteQuest(Id) ? "Ready" : "Expired",
            _ => null,
        };
    }
}
