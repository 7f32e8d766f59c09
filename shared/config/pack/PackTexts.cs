namespace Corvane;

/// <summary>The texts from the content files in all languages, by key.</summary>
sealed class PackTexts
{
    /// <summary>The file for texts that aren't in the same file as their records.</summary>
    const string CommonFile = "texts.json";

    readonly Dictionary<string, PackNode> _texts = [];
    readonly Dictionary<Lkey, string> _missingKeys = new(ReferenceEqualityComparer.Instance);

    public void Add(string key, PackNode languages)
    {
        if (!_texts.TryAdd(key, languages))
            throw new PackValueException(languages, $"the text '{key}' is already defined in {_texts[key].File}({_texts[key].Line})");
    }

    public bool Has(string key) => _texts.ContainsKey(key);

    /// <summary>Remembers the key of a text that doesn't exist yet. Many texts may stay empty, so this isn't an error.</summary>
    public void AddMissing(Lkey text, string key) => _missingKeys[text] = key;

    /// <summary>Tells developers how to add a missing text: which line to add, and to which file.</summary>
    public string HowToAdd(Lkey text, string recordFile)
    {
        string file = _texts.Values.Any(node => node.File == recordFile) ? recordFile : CommonFile;
        return $"add [\"{_missingKeys.GetValueOrDefault(text)}\", \"English\", \"Russian\"] to the texts in content/{file}";
    }

    public Locale.LocaleItem[] Of(string isoCode) =>
        [.. _texts.Where(text => text.Value[isoCode] is not null).Select(text => new Locale.LocaleItem { key = text.Key, value = text.Value[isoCode]!.Text })];

    /// <summary>Returns an error for each text that isn't translated into all of the given languages.</summary>
    public IEnumerable<PackError> Missing(IReadOnlyCollection<string> isoCodes) =>
        from text in _texts
        from code in isoCodes
        where string.IsNullOrEmpty(text.Value[code]?.Text)
        select new PackError(text.Value.File, text.Value.Line, $"'{text.Key}' has no text in {code}");
}
