namespace Corvane;

/// <summary>Looks up records of the loaded configuration. If an experiment changes a record, the player's variant is returned.</summary>
/// <remarks>
/// Use <see cref="Get{T}"/> to find a record by its class, and <see cref="AsInterface{T}"/> to find one by an interface, which several classes can share.
/// <see cref="As{T}"/> is another name for <see cref="Get{T}"/>.
/// </remarks>
public static class GameData
{
    /// <summary>Returns the record without the changes of experiments, or null if no record of this class has the id.</summary>
    public static T? Raw<T>(ItemId itemId) where T : GameItemBase => SharedLogicCore.Instance!.GetGameItem((int)itemId) as T;

    /// <summary>Returns the record with this id, including the changes of the current player's experiments. Null if no record of this class has it.</summary>
    /// <exception cref="ItemNotFoundException">There is no such record, and <paramref name="throwOnNotFound"/> is true.</exception>
    public static T? Get<T>(ItemId itemId, bool throwOnNotFound = false) where T : GameItemBase => AsInterface<T>(itemId, throwOnNotFound);

    /// <inheritdoc cref="Get{T}"/>
    public static T? As<T>(ItemId id, bool throwOnNotFound = false) where T : GameItemBase => Get<T>(id, throwOnNotFound);

    /// <summary>Does the same as <see cref="Get{T}"/>, but also accepts an interface as the type.</summary>
    /// <exception cref="ItemNotFoundException">There is no such record, and <paramref name="throwOnNotFound"/> is true.</exception>
    public static T? AsInterface<T>(ItemId id, bool throwOnNotFound = false) where T : class
    {
        var raw = Raw<GameItemBase>(id);
        var found = raw is T ? raw.ToVariant() as T : null;
        if (found is null && throwOnNotFound)
            throw new ItemNotFoundException($"{typeof(T).Name} id:{id.ToKeyString()} not found in configs {raw}");
        return found;
    }

    /// <summary>Returns all records of a class, ordered by id, with the changes of the current player's experiments.</summary>
    /// <remarks>
    /// The records are searched only once, even if the result is enumerated repeatedly. Which changes apply to a record is determined whenever an enumeration
    /// reaches it.
    /// </remarks>
    public static IEnumerable<T> All<T>() where T : GameItemBase =>
        SharedLogicCore.Instance!.AllConfigs.OfType<T>().ToList().Select(item => item.ToVariant()!);

    /// <summary>Returns all records that implement an interface, ordered by id, with the changes of the current player's experiments.</summary>
    /// <remarks>
    /// An entry is null if an experiment replaces the record with one that lacks the interface. The experiments themselves are left out: their records are the
    /// only ones that don't derive from <see cref="GameItem"/>. The remarks of <see cref="All{T}"/> apply, too.
    /// </remarks>
    public static IEnumerable<T?> AllAsInterface<T>() where T : class =>
        SharedLogicCore.Instance!.AllConfigs.Where(item => item is GameItem and T).ToList().Select(item => item.ToVariant() as T);
}
