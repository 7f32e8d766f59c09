using System.Globalization;

namespace Corvane;

/// <summary>A collection of localized texts. The start-up scan generates a key for each of them.</summary>
public interface ILkeyCollection
{
    /// <summary>The type of the indexes. If it is an enumeration, the collection gets a text for each of its values.</summary>
    Type keyType { get; }

    /// <summary>Returns the indexes for which the collection needs texts. Not called if <see cref="keyType"/> is an enumeration.</summary>
    /// <param name="prefix">The beginning of the texts' keys.</param>
    IEnumerable<object> GetKeys(string prefix);

    /// <summary>Returns the text with this index. Creates the text if it is missing.</summary>
    ILkey GetKey(object index);
}

/// <summary>A collection of texts by index. An index without a text gives null. For enumerations, missing texts are created when the game starts.</summary>
public abstract class LkeyTable<TKey, TText> : Dictionary<TKey, TText>, ILkeyCollection where TKey : notnull where TText : class, ILkey
{
    public Type keyType => typeof(TKey);

    public new TText? this[TKey index] => this.GetValueOrDefault(index);

    public void Add(TKey index, string placeholder) => Add(index, Create(placeholder));

    public virtual IEnumerable<object> GetKeys(string prefix) => Keys.Cast<object>().ToArray();

    public ILkey GetKey(object index)
    {
        if (!TryGetValue((TKey)index, out var text))
            Add((TKey)index, text = Create(index.ToString()!));
        return text;
    }

    protected abstract TText Create(string placeholder);
}

/// <summary>A text for each value of an enumeration.</summary>
public sealed class LkeyCollection<TKey> : LkeyTable<TKey, Lkey> where TKey : notnull
{
    protected override Lkey Create(string placeholder) => placeholder;
}

/// <summary>
/// Texts with placeholders, one for each value of an enumeration. <typeparamref name="TArg"/> is the type of the
/// data that fills the placeholders.
/// </summary>
public sealed class LkeyCollection<TKey, TArg> : LkeyTable<TKey, Lkey<TArg>> where TKey : notnull
{
    protected override Lkey<TArg> Create(string placeholder) => placeholder;
}

/// <summary>Texts about the game's languages, such as their names. The index of each text is the language's code, such as "Eng".</summary>
public sealed class LkeyStringCollection : LkeyTable<string, Lkey>
{
    public override IEnumerable<object> GetKeys(string prefix) => GlobalConfigs.LocaleISOCodes;

    protected override Lkey Create(string placeholder) => placeholder;
}

/// <summary>A list of localized texts with a fixed length.</summary>
public sealed class LkeyList(int keyCount)
    : List<Lkey>(Enumerable.Range(0, keyCount).Select(i => (Lkey)i.ToString(CultureInfo.InvariantCulture))), ILkeyCollection
{
    public Type keyType => typeof(int);

    public IEnumerable<object> GetKeys(string prefix) => Enumerable.Range(0, Count).Cast<object>();

    public ILkey GetKey(object index) => this[(int)index];
}
