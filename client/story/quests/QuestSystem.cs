using Corvane.Events;
using Corvane.Farm;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Finds the player's quests by their state. Each one that is running or waits to start has a <see cref="ClientQuestBehaviour"/>.</summary>
public static class QuestSystem
{
    static readonly PerRun<QuestBehaviours> Run = new(() => new(), behaviours => behaviours.Clear());

    /// <summary>The uncompleted quests that start automatically or are offered to the player, whether they are running or not.</summary>
    public static IReadOnlyDictionary<QuestBaseData, ClientQuestBehaviour> availableQuests => Run.Value.Available;

    /// <summary>All running quests. This also includes quests that other features start, such as the season's tasks.</summary>
    public static IReadOnlyDictionary<QuestId, ClientQuestBehaviour> activeQuests => Run.Value.Active;

    /// <summary>Whether the journal lists a quest whose reward the player can collect.</summary>
    public static bool CanCompleteAny => activeQuests.Values.Any(quest => quest.ShowInTodoList && quest.CanComplete);

    public static bool CanAutoCompleteAny => activeQuests.Values.Any(quest => quest.CanAutoComplete);

    /// <summary>Creates the behaviours for the player's quests. Called at each start of the game, after the login.</summary>
    public static void Init() => Run.Value.Init();

    public static void Clear() => Run.Value.Clear();

    /// <param name="progress">The progress of the quest, or null if it isn't running.</param>
    public static ClientQuestBehaviour CreateQuest(QuestBaseData data, QuestProgress? progress) => data switch
    {
        // Quests that other features start, whatever their type.
        SeasonPassDailyQuestData or LongTermQuestData => new SeasonPassQuestBehaviour(data, progress),
        { autoStart: false } => new ClientQuestBehaviour(data, progress),
        ScenarioCityBuildingQuestData building => new ScenarioCityBuildingQuestBehaviour(building, progress),
        EntityQuestData entity => new EntityClientQuestBehavior(entity, progress),
        ScenarioQuestData scenario => new ScenarioClientQuestBehavior(scenario, progress),
        _ => new AutoStartClientQuestBehaviour(data, progress),
    };

    public static ClientQuestBehaviour? GetAvailableQuest(QuestBaseData? data) => data is null ? null : availableQuests.GetValueOrDefault(data);

    public static bool Running(QuestBaseData data) => GetAvailableQuest(data) is { running: true };

    public static bool CanComplete(QuestBaseData data) => GetAvailableQuest(data) is { CanComplete: true };

    /// <summary>Returns whether the quest was completed and can't start again.</summary>
    public static bool Completed(QuestBaseData data) => !data.persistent && Quests.InstanceReadonly.IsCompleted(data);

    public static IEnumerable<T> AvailableQuests<T>() where T : ClientQuestBehaviour => availableQuests.Values.OfType<T>();

    /// <summary>Returns the quests that the player can start with an icon on the main screen, in the order of the icons.</summary>
    /// <param name="maxCount">The maximum number of quests, or 0 for all.</param>
    public static IEnumerable<ClientQuestBehaviour> GetQuestsWithIcon(int maxCount) => availableQuests.Values
        .Where(quest => quest.ShowIcon)
        .OrderBy(quest => QuestsData.Instance.GetIconOrder(quest.data))
        .Take(maxCount == 0 ? int.MaxValue : maxCount);

    /// <summary>Returns the quest that can start now at a building, or null if there is none.</summary>
    public static EntityClientQuestBehavior? GetAvailableQuest(EntityBehaviour? entity)
    {
        GameItem? building = entity is CityBuildingBehaviour inTown ? inTown.slotData : (entity as BuildingEntityBehaviour)?.Data;
        if (building is not null)
            return GetQuestsWithIcon(maxCount: 0).OfType<EntityClientQuestBehavior>().FirstOrDefault(quest => quest.data.IsActivatedBy(building));
        // The message says that there is no kind of EntityQuestData for this object, because only buildings start quests.
        if (entity != null)
            Log.Error($"Не определён тип EntityQuestData для {entity.GetType().Name}");
        return null;
    }

    /// <summary>Finds a quest whose scenario should start now without a click of the player.</summary>
    public static bool CanAutoStartAnyScenario([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out ScenarioClientQuestBehavior? found)
    {
        found = AvailableQuests<ScenarioClientQuestBehavior>().FirstOrDefault(quest => quest is { data.autoStartScenario: true, CanStart: true });
        return found != null;
    }

    /// <summary>Returns the number of quests in the journal that started after the player last looked at it.</summary>
    public static int GetUnseenCount() => activeQuests.Values.Count(quest => quest is { ShowInTodoList: true, IsUnseen: true });

    public static async Task AutoCompleteQuests()
    {
        foreach (var quest in activeQuests.Values.Where(quest => quest.CanAutoComplete).ToArray())
            await quest.Complete();
    }

    /// <summary>Notifies the listeners of <see cref="Quests"/> if a quest is now complete. Needed for tasks whose progress depends on other modules.</summary>
    public static void UpdateCompleteStatus()
    {
        // The profile is gone after a logout or during a restart.
        if (Profile.current == null)
            return;
        bool isAnyNew = false;
        // Each quest returns true only once, so all must be asked. They share one notification.
        foreach (var quest in activeQuests.Values)
            isAnyNew |= quest.NeedNotifyCanComplete();
        if (isAnyNew)
            Quests.InstanceReadonly.NotifyChanges();
    }
}
