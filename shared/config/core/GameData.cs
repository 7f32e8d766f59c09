namespace Corvane;

/// <summary>The loaded configuration: every item by its id, as the current player's experiments make it.</summary>
public static class GameData
{
    /// <summary>The item itself, whatever the player's experiments.</summary>
    public static T? Raw<T>(ItemId itemId) where T : GameItemBase => SharedLogicCore.Instance!.GetGameItem((int)itemId) as T;

    /// <exception cref="ItemNotFoundException">There is no such item of that class, and the caller can't do without it.</exception>
    public static T? Get<T>(ItemId itemId, bool throwOnNotFound = false) where T : GameItemBase => AsInterface<T>(itemId, throwOnNotFound);

    public static T? As<T>(ItemId id, bool throwOnNotFound = false) where T : GameItemBase => AsInterface<T>(id, throwOnNotFound);

    /// <inheritdoc cref="Get{T}"/>
    public static T? AsInterface<T>(ItemId id, bool throwOnNotFound = false) where T : class
    {
        var raw = Raw<GameItemBase>(id);
        var found = raw is T ? raw.ToVariant() as T : null;
        if (found is null && throwOnNotFound)
            throw new ItemNotFoundException($"{typeof(T).Name} id:{id.ToKeyString()} not found in configs {raw}");
        return found;
    }

    /// <summary>Every item of a class, in the order of their ids. The player's variant of each is taken when it is reached.</summary>
    public static IEnumerable<T> All<T>() where T : GameItemBase =>
        SharedLogicCore.Instance!.AllConfigs.OfType<T>().ToList().Select(item => item.ToVariant()!);

    /// <summary>As <see cref="All{T}"/>; none stands where the player's variant lacks the interface.</summary>
    public static IEnumerable<T?> AllAsInterface<T>() where T : class =>
        SharedLogicCore.Instance!.AllConfigs.Where(item => item is GameItem and T).ToList().Select(item => item.ToVariant() as T);
}
