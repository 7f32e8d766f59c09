using System.Globalization;

namespace Corvane;

/// <summary>Several localized texts in one static field, for example a caption for each value of an enumeration.</summary>
/// <remarks>
/// A class declares <c>static readonly LkeyCollection&lt;Category&gt; Categories</c> and reads <c>Categories[Category.Crop]</c>. At start-up,
/// <see cref="StaticLocalization"/> gives each text its key, such as "UI.InventoryScreen.Categories.Crop". The content files contain the texts for these keys.
/// </remarks>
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

/// <summary>The base class of collections that are dictionaries. The classes below choose the types of the indexes and texts.</summary>
public abstract class LkeyTable<TKey, TText> : Dictionary<TKey, TText>, ILkeyCollection where TKey : notnull where TText : class, ILkey, new()
{
    public Type keyType => typeof(TKey);

    /// <summary>The text with this index, or null if there is none.</summary>
    /// <remarks>Replaces the dictionary's indexer, which throws instead. So don't declare a field or parameter for the collection as a dictionary.</remarks>
    public new TText? this[TKey index] => this.GetValueOrDefault(index);

    /// <summary>Adds a text. Collections of enumerations don't need that: when the game starts, they get all missing texts.</summary>
    /// <param name="index">The index of the text.</param>
    /// <param name="placeholder">The original wording, as a hint for translators. Players see the text from the content files.</param>
    public void Add(TKey index, string placeholder) => Add(index, new TText { debugValue = placeholder });

    public virtual IEnumerable<object> GetKeys(string prefix) => [.. Keys];

    public ILkey GetKey(object index)
    {
        var key = (TKey)index;
        if (!ContainsKey(key))
            Add(key, placeholder: index.ToString()!);
        return base[key];
    }
}

/// <summary>A text for each value of an enumeration.</summary>
public sealed class LkeyCollection<TKey> : LkeyTable<TKey, Lkey> where TKey : notnull;

/// <summary>A text for each value of an enumeration, into which the game inserts a value: "Level [value]" is shown with <c>texts[index][5]</c>.</summary>
/// <typeparam name="TKey">The enumeration.</typeparam>
/// <typeparam name="TArg">The type of the inserted value.</typeparam>
public sealed class LkeyCollection<TKey, TArg> : LkeyTable<TKey, Lkey<TArg>> where TKey : notnull;

/// <summary>A text for each of the game's languages, such as its name. The index is the language's code, such as "Eng".</summary>
public sealed class LkeyStringCollection : LkeyTable<string, Lkey>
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
