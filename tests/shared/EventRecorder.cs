using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Remembers which actions the player's last request has reported. The town week and many quests count only reported actions.</summary>
sealed class EventRecorder : RuntimeExtender, IServerExtender, IProfileSaveHandler
{
    /// <summary>The actions in alphabetical order, with the number of times for all except quest triggers, such as "Delivery 1, OrderCompleted".</summary>
    public string Actions { get; private set; } = "";

    public override void Initialize(Profile profile) { }

    public override void Ready() { }

    public override void Dispose() { }

    public Task OnAfterProfileSave(ServerProfile profile)
    {
        Actions = string.Join(", ", profile.Events.Select(Describe).OfType<string>().Order(StringComparer.Ordinal));
        return Task.CompletedTask;
    }

    public Task OnFailedProfileSave() => Task.CompletedTask;

    static string? Describe(IServerEvent data) => data switch
    {
        Quests.QuestTriggerEvent quest => $"{quest.trigger}",
        StartRecipeEvent start => $"StartRecipe {start.count}",
        CollectRecipesEvent collect => $"CollectRecipe {collect.recipes.Length}",
        CoreEventBehaviour.Simple<CoreEventAnimalsDayData.EventType>.SimpleEvent { EventTypeValue: var type, Count: var count } => $"{type} {count}",
        CoreEventBehaviour.Simple<CoreEventBuilderDayData.EventType>.SimpleEvent { EventTypeValue: var type, Count: var count } => $"{type} {count}",
        CoreEventBehaviour.Simple<CoreEventDeliveryDayData.EventType>.SimpleEvent { EventTypeValue: var type, Count: var count } => $"{type} {count}",
        CoreEventBehaviour.Simple<CoreEventShipDayData.EventType>.SimpleEvent { EventTypeValue: var type, Count: var count } => $"{type} {count}",
        CoreEventBehaviour.Base.BaseEvent action => $"{action.GetType().DeclaringType!.Name} {action.Count}",
        _ => null,
    };
}
