using System.Collections;
using System.Collections.ObjectModel;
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

/// <summary>The base class of collections that find a text by an index, such as a value of an enumeration.</summary>
public abstract class LkeyTable<TKey, TText> : ILkeyCollection, IEnumerable where TKey : notnull where TText : class, ILkey, new()
{
    readonly Dictionary<TKey, TText> _texts = [];

    public Type keyType => typeof(TKey);

    /// <summary>The text with this index, or null if there is none.</summary>
    public TText? this[TKey index] => _texts.GetValueOrDefault(index);

    /// <summary>Adds a text. Collections of enumerations don't need that: when the game starts, they get all missing texts.</summary>
    /// <param name="index">The index of the text. It must be new.</param>
    /// <param name="placeholder">The wording in the code. Players see the text from the content files instead.</param>
    public void Add(TKey index, string placeholder) => _texts.Add(index, new() { debugValue = placeholder });

    public virtual IEnumerable<object> GetKeys(string prefix) => _texts.Keys.Cast<object>().ToArray();

    public ILkey GetKey(object index)
    {
        var key = (TKey)index;
        if (!_texts.ContainsKey(key))
            Add(key, placeholder: index.ToString()!);
        return _texts[key];
    }

    // Only types with this method can be initialized with a list of texts in braces.
    IEnumerator IEnumerable.GetEnumerator() => _texts.GetEnumerator();
}

/// <summary>A text for each value of an enumeration.</summary>
public sealed class LkeyCollection<TKey> : LkeyTable<TKey, Lkey> where TKey : notnull;

/// <summary>A text with placeholders for each value of an enumeration.</summary>
/// <typeparam name="TKey">The enumeration.</typeparam>
/// <typeparam name="TArg">The type of the data that fills the placeholders.</typeparam>
public sealed class LkeyCollection<TKey, TArg> : LkeyTable<TKey, Lkey<TArg>> where TKey : notnull;

/// <summary>Texts about the game's languages, such as their names. The index of each text is the language's code, such as "Eng".</summary>
public sealed class LkeyStringCollection : LkeyTable<string, Lkey>
{
    public override IEnumerable<object> GetKeys(string prefix) => GlobalConfigs.LocaleISOCodes;
}

/// <summary>A list with a fixed number of localized texts. Their placeholders are "0", "1" and so on.</summary>
public sealed class LkeyList(int keyCount) : ReadOnlyCollection<Lkey>(CreateTexts(keyCount)), ILkeyCollection
{
    public Type keyType => typeof(int);

    public IEnumerable<object> GetKeys(string prefix) => Enumerable.Range(0, Count).Cast<object>();

    public ILkey GetKey(object index) => this[(int)index];

    static List<Lkey> CreateTexts(int count) => [.. Enumerable.Range(0, count).Select(i => (Lkey)i.ToString(CultureInfo.InvariantCulture))];
}
