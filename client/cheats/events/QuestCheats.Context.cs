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
}
