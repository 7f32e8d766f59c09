using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Remembers which actions the player's last request has reported. The town week and many quests count only reported actions.</summary>
sealed class EventRecorder : RuntimeExtender, IServerExtender, IProfileSaveHandler
{
    /// <summary>The actions in alphabetical order, such as "Delivery 1, OrderCompleted". The number says how often an action counts.</summary>
    /// <remarks>The triggers of quests, such as "OrderCompleted", have no number.</remarks>
    public string Actions { get; private set; } = "";

    // The base class requires these methods.

    public override void Initialize(Profile profile) { }

    public override void Ready() { }

    public override void Dispose() { }

    public Task OnAfterProfileSave(ServerProfile profile)
    {
        Actions = string.Join(", ", profile.Events.Select(Describe).OfType<string>().Order(StringComparer.Ordinal));
        return Task.CompletedTask;
    }

    public Task OnFailedProfileSave() => Task.CompletedTask;

    /// <summary>Returns the name of an action and how often it counts. Null if the event doesn't report an action.</summary>
    static string? Describe(IServerEvent data) => data switch
    {
        Quests.QuestTriggerEvent quest => $"{quest.trigger}",
        StartRecipeEvent start => $"StartRecipe {start.count}",
        CollectRecipesEvent collect => $"CollectRecipe {collect.recipes.Length}",
        CoreEventBehaviour.Base.BaseEvent action => $"{GetName(action)} {action.Count}",
        _ => null,
    };

    /// <summary>Returns the name of an action that the town week can count.</summary>
    static string GetName(CoreEventBehaviour.Base.BaseEvent action) =>
        GetSimpleName<CoreEventAnimalsDayData.EventType>(action)
        ?? GetSimpleName<CoreEventBuilderDayData.EventType>(action)
        ?? GetSimpleName<CoreEventDeliveryDayData.EventType>(action)
        ?? GetSimpleName<CoreEventShipDayData.EventType>(action)
        // Actions with a class of their own. It is nested in the class that has the action's name, such as FieldCrop.Event.
        ?? action.GetType().DeclaringType!.Name;

    /// <summary>Returns the name of an action that is a member of an enumeration. Null for all others.</summary>
    static string? GetSimpleName<T>(CoreEventBehaviour.Base.BaseEvent action) where T : struct, Enum =>
        (action as CoreEventBehaviour.Simple<T>.SimpleEvent)?.EventTypeValue.ToString();
}
