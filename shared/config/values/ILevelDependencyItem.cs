namespace Corvane;

/// <summary>A row in a table of values that depend on a level, usually the player's.</summary>
/// <remarks>
/// Rows implement <see cref="ILevelDependencyItem{T}"/>, which knows the type of the value. This base is for code that works with tables of any type, such as
/// the reader of the content files.
/// </remarks>
public interface ILevelDependencyItem
{
    /// <summary>The lowest level at which the value applies. At levels between two rows, a table uses the lower row's value, or interpolates.</summary>
    int Level { get; }

    /// <summary>The same value as in <see cref="ILevelDependencyItem{T}"/>, but without its type.</summary>
    object? Value { get; }
}

/// <summary>A row in a table of values by level, with a value of type <typeparamref name="T"/>.</summary>
public interface ILevelDependencyItem<out T> : ILevelDependencyItem
{
    new T Value { get; }

    object? ILevelDependencyItem.Value => Value;
}
