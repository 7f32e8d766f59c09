namespace Corvane;

/// <summary>The loaded configuration: every item by its id, as the current player's experiments make it.</summary>
public static class GameData
{
    /// <summary>The item itself, whatever the player's experiments.</summary>
    public static T? Raw<T>(ItemId itemId) where T : GameItemBase => throw new NotImplementedException();

    public static T? Get<T>(ItemId itemId, bool throwOnNotFound = false) where T : GameItemBase => throw new NotImplementedException();

    public static T? As<T>(ItemId id, bool throwOnNotFound = false) where T : GameItemBase => Get<T>(id, throwOnNotFound);

    public static T? AsInterface<T>(ItemId id, bool throwOnNotFound = false) where T : class => throw new NotImplementedException();

    public static IEnumerable<T> All<T>() where T : GameItemBase => throw new NotImplementedException();

    public static IEnumerable<T> AllAsInterface<T>() where T : class => throw new NotImplementedException();
}
