using Corvane.Events;
using Corvane.Farm;
using Corvane.Gui.Story;
using Corvane.Modules;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Follows the player's quests: each that may begin or runs has a behaviour here.</summary>
public static class QuestSystem
{
    static readonly PerRun<Book> Run = new(() => new(), book => book.Clear());

    /// <summary>Those that begin by themselves, until they are done.</summary>
    public static IReadOnlyDictionary<QuestBaseData, ClientQuestBehaviour> availableQuests => Run.Value.Available;

    /// <summary>Those on which the player works.</summary>
    public static IReadOnlyDictionary<QuestId, ClientQuestBehaviour> activeQuests => Run.Value.Active;

    /// <summary>One of the journal's quests is done and waits for the player.</summary>
    public static bool CanCompleteAny => Any(quest => quest.ShowInTodoList && quest.CanComplete);

    /// <summary>Some quest ends by itself now.</summary>
    public static bool CanAutoCompleteAny => Any(quest => quest.CanAutoComplete);

    /// <summary>After each login: begins anew.</summary>
    public static void Init() => Run.Value.Init();

    public static void Clear() => Run.Value.Clear();

    public static ClientQuestBehaviour CreateQuest(QuestBaseData data, QuestProgress? progress) => data switch
    {
        SeasonPassDailyQuestData or LongTermQuestData => new SeasonPassQuestBehaviour(data, progress),
        { autoStart: false } => new ClientQuestBehaviour(data, progress),
        ScenarioCityBuildingQuestData building => new ScenarioCityBuildingQuestBehaviour(building, progress),
        EntityQuestData entity => new EntityClientQuestBehavior(entity, progress),
        ScenarioQuestData scenario => new ScenarioClientQuestBehavior(scenario, progress),
        _ => new AutoStartClientQuestBehaviour(data, progress),
    };

    /// <summary>None when it is done, or doesn't begin by itself.</summary>
    public static ClientQuestBehaviour? GetAvailableQuest(QuestBaseData? data) => data is null ? null : Run.Value.Available.GetValueOrDefault(data);

    /// <summary>The quest that waits at something on the map.</summary>
    public static EntityClientQuestBehavior? GetAvailableQuest(EntityBehaviour? entity)
    {
        GameItem? place = entity switch
        {
            BuildingEntityBehaviour building => building.Data,
            CityBuildingBehaviour building => building.slotData,
            _ => null,
        };
        if (place is null && entity != null)
            Log.Error($"Не определён тип EntityQuestData для {entity.GetType().Name}");
        return place is null ? null : GetQuestsWithIcon(0).OfType<EntityClientQuestBehavior>().FirstOrDefault(quest => quest.data.IsActivatedBy(place));
    }

    /// <summary>Those that somebody waits with on the main screen, in their order.</summary>
    /// <param name="maxCount">0 gives all.</param>
    public static IEnumerable<ClientQuestBehaviour> GetQuestsWithIcon(int maxCount)
    {
        var waiting = Run.Value.Available.Values.Where(quest => quest.ShowIcon).OrderBy(quest => QuestsData.Instance.GetIconOrder(quest.data));
        return maxCount == 0 ? waiting : waiting.Take(maxCount);
    }

    public static bool Running(QuestBaseData data) => GetAvailableQuest(data) is { running: true };

    public static bool CanComplete(QuestBaseData data) => GetAvailableQuest(data) is { CanComplete: true };

    /// <summary>It is done for good.</summary>
    public static bool Completed(QuestBaseData data) => !data.persistent && Quests.InstanceReadonly.IsCompleted(data);

    /// <summary>Ends those that do so by themselves, one after the other.</summary>
    public static async Task AutoCompleteQuests()
    {
        foreach (var quest in Run.Value.Active.Values.Where(quest => quest.CanAutoComplete).ToArray())
            await quest.Complete();
    }

    /// <summary>A quest that is told as soon as it may begin.</summary>
    public static bool CanAutoStartAnyScenario([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out ScenarioClientQuestBehavior? found)
    {
        found = AvailableQuests<ScenarioClientQuestBehavior>().FirstOrDefault(quest => quest is { data.autoStartScenario: true, CanStart: true });
        return found != null;
    }

    /// <summary>Quests that began after the player last looked into the journal.</summary>
    public static int GetUnseenCount() => Run.Value.Active.Values.Count(quest => quest is { ShowInTodoList: true, IsUnseen: true });

    /// <summary>Tells those who follow the quests when one can be completed now. Some tasks have no module that would.</summary>
    public static void UpdateCompleteStatus()
    {
        // The player may have left meanwhile.
        if (Profile.current == null)
            return;
        bool isAnyNew = false;
        foreach (var quest in Run.Value.Active.Values)
            isAnyNew |= quest.NeedNotifyCanComplete();
        if (isAnyNew)
            Quests.InstanceReadonly.NotifyChanges();
    }

    public static IEnumerable<T> AvailableQuests<T>() where T : ClientQuestBehaviour => Run.Value.Available.Values.OfType<T>();

    static bool Any(Func<ClientQuestBehaviour, bool> test) => Run.Value.Active.Values.Any(test);

    /// <summary>The behaviours of one login.</summary>
    /// <remarks>A quest may begin or end while they are being walked, so each walk has a list of its own.</remarks>
    sealed class Book
    {
        bool _isUpdating, _isOutOfDate;

        public Dictionary<QuestBaseData, ClientQuestBehaviour> Available { get; } = new(GameItemComparer.Default);
        public Dictionary<QuestId, ClientQuestBehaviour> Active { get; } = [];

        public void Init()
        {
            Clear();
            UpdateProgress();
            foreach (var data in QuestsData.Instance.Quests.Where(data => data.autoStart && !Available.ContainsKey(data) && !Completed(data)).ToArray())
                Available[data] = Active.Values.FirstOrDefault(quest => quest.data.Equals(data)) ?? CreateQuest(data, null);
            foreach (var quest in Available.Values.ToArray())
                quest.Init();
            Quests.Changed += UpdateQuests;
        }

        public void Clear()
        {
            Quests.Changed -= UpdateQuests;
            foreach (var quest in Available.Values.Union(Active.Values).ToArray())
                quest.Dispose();
            Available.Clear();
            Active.Clear();
        }

        void UpdateQuests()
        {
            _isOutOfDate = true;
            if (_isUpdating)
                return;
            _isUpdating = true;
            try
            {
                while (_isOutOfDate)
                {
                    _isOutOfDate = false;
                    DropEnded();
                    foreach (var quest in UpdateProgress())
                        quest.Init();
                }
            }
            finally
            {
                _isUpdating = false;
            }
        }

        /// <summary>The number of an ended quest may belong to another one by now.</summary>
        void DropEnded()
        {
            foreach (var (id, quest) in Active.ToArray())
            {
                if (Quests.InstanceReadonly.GetProgress(id) is { } progress && progress.dataId == quest.data.itemId)
                    continue;
                Active.Remove(id);
                quest.UpdateProgress(null);
                if (quest.data.persistent)
                    continue;
                quest.Dispose();
                if (Available.GetValueOrDefault(quest.data) == quest)
                    Available.Remove(quest.data);
            }
        }

        /// <summary>Gives each running quest its behaviour.</summary>
        /// <returns>Those that began.</returns>
        List<ClientQuestBehaviour> UpdateProgress()
        {
            List<ClientQuestBehaviour> begun = [];
            foreach (var (id, progress) in Quests.InstanceReadonly.progress.ToArray())
            {
                var data = progress.data;
                bool isNew = !Active.TryGetValue(id, out var quest);
                if (isNew)
                {
                    quest = data.isGeneric ? null : Available.GetValueOrDefault(data);
                    begun.Add(Active[id] = quest ??= CreateQuest(data, progress));
                }
                quest!.UpdateProgress(progress);
                if (isNew && quest is { CanComplete: false, ShowInTodoList: true })
                    QuestPopupView.ShowQuest(quest);
            }
            return begun;
        }
    }
}
