using System.Globalization;

namespace Corvane;

/// <summary>A collection of localized texts. At start-up, <see cref="StaticLocalization"/> generates a key for each of them.</summary>
public interface ILkeyCollection
{
    /// <summary>The type of the indexes. If it is an enumeration, the collection gets a text for each of its values.</summary>
    Type keyType { get; }

    /// <summary>Returns the indexes for which the collection needs texts. Not called if <see cref="keyType"/> is an enumeration.</summary>
    /// <param name="prefix">The beginning of the texts' keys, such as "UI.Shop.Titles.". For information: no collection has needed it so far.</param>
    IEnumerable<object> GetKeys(string prefix);

    /// <summary>Returns the text with this index. Creates the text if it is missing.</summary>
    ILkey GetKey(object index);
}

/// <summary>The base class of dictionaries that find a text by an index, such as a value of an enumeration.</summary>
/// <param name="create">
/// Converts a placeholder to a text. A placeholder is the wording in the code; players see the text from the content files instead. The classes below pass
/// <c>placeholder => placeholder</c>, because texts have an implicit conversion from strings.
/// </param>
public abstract class LkeyTable<TKey, TText>(Func<string, TText> create) : Dictionary<TKey, TText>, ILkeyCollection
    where TKey : notnull where TText : class, ILkey
{
    public Type keyType => typeof(TKey);

    /// <summary>The text with this index, or null if there is none. As a <see cref="Dictionary{TKey, TValue}"/>, the collection would throw instead.</summary>
    public new TText? this[TKey index] => this.GetValueOrDefault(index);

    /// <summary>Adds a text. Collections of enumerations don't need that: when the game starts, they get all missing texts.</summary>
    public void Add(TKey index, string placeholder) => Add(index, create(placeholder));

    public virtual IEnumerable<object> GetKeys(string prefix) => Keys.Cast<object>().ToArray();

    public ILkey GetKey(object index)
    {
        var key = (TKey)index;
        if (!ContainsKey(key))
            Add(key, placeholder: index.ToString()!);
        return base[key];
    }
}

/// <summary>A text for each value of an enumeration.</summary>
public sealed class LkeyCollection<TKey>() : LkeyTable<TKey, Lkey>(placeholder => placeholder) where TKey : notnull;

/// <summary>A text with placeholders for each value of an enumeration.</summary>
/// <typeparam name="TKey">The enumeration.</typeparam>
/// <typeparam name="TArg">The type of the data that fills the placeholders.</typeparam>
public sealed class LkeyCollection<TKey, TArg>() : LkeyTable<TKey, Lkey<TArg>>(placeholder => placeholder) where TKey : notnull;

/// <summary>Texts about the game's languages, such as their names. The index of each text is the language's code, such as "Eng".</summary>
public sealed class LkeyStringCollection() : LkeyTable<string, Lkey>(placeholder => placeholder)
{
    public override IEnumerable<object> GetKeys(string prefix) => GlobalConfigs.LocaleISOCodes;
}

/// <summary>A list of localized texts. Their number is set by the constructor, and must not change later.</summary>
public sealed class LkeyList(int keyCount)
    : List<Lkey>(Enumerable.Range(0, keyCount).Select(i => (Lkey)i.ToString(CultureInfo.InvariantCulture))), ILkeyCollection
{
    public Type keyType => typeof(int);

    public IEnumerable<object> GetKeys(string prefix) => Enumerable.Range(0, Count).Cast<object>();

    public ILkey GetKey(object index) => this[(int)index];
}
