namespace Corvane;

/// <summary>The texts of all languages, by their keys.</summary>
sealed class PackTexts
{
    /// <summary>Where texts stand that aren't written beside their records.</summary>
    const string CommonFile = "texts.json";

    readonly Dictionary<string, PackNode> _texts = [];
    readonly Dictionary<Lkey, string> _lacking = new(ReferenceEqualityComparer.Instance);

    public void Add(string key, PackNode languages)
    {
        if (!_texts.TryAdd(key, languages))
            throw new PackValueException(languages, $"the text '{key}' stands in {_texts[key].File}({_texts[key].Line}) already");
    }

    public bool Has(string key) => _texts.ContainsKey(key);

    /// <summary>Notes the key under which nobody has written a text yet. Many may stay empty.</summary>
    public void Lacks(Lkey text, string key) => _lacking[text] = key;

    /// <summary>The line that is to be written, and the file where it belongs.</summary>
    public string HowToAdd(Lkey text, string recordFile)
    {
        string file = _texts.Values.Any(node => node.File == recordFile) ? recordFile : CommonFile;
        return $"add [\"{_lacking.GetValueOrDefault(text)}\", \"English\", \"Russian\"] to the texts in content/{file}";
    }

    public Locale.LocaleItem[] Of(string isoCode) =>
        [.. _texts.Where(text => text.Value[isoCode] is not null).Select(text => new Locale.LocaleItem { key = text.Key, value = text.Value[isoCode]!.Text })];

    /// <summary>Texts that a language lacks.</summary>
    public IEnumerable<PackError> Missing(IReadOnlyCollection<string> isoCodes) =>
        from text in _texts
        from code in isoCodes
        where string.IsNullOrEmpty(text.Value[code]?.Text)
        select new PackError(text.Value.File, text.Value.Line, $"'{text.Key}' has no text in {code}");
}
