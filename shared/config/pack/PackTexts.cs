namespace Corvane;

/// <summary>The texts of all languages, by their keys.</summary>
sealed class PackTexts
{
    readonly Dictionary<string, PackNode> _texts = [];

    public void Add(string key, PackNode languages)
    {
        if (!_texts.TryAdd(key, languages))
            throw new PackValueException(languages, $"the text '{key}' stands in {_texts[key].File}({_texts[key].Line}) already");
    }

    public bool Has(string key) => _texts.ContainsKey(key);

    public Locale.LocaleItem[] Of(string isoCode) =>
        [.. _texts.Where(text => text.Value[isoCode] is not null).Select(text => new Locale.LocaleItem { key = text.Key, value = text.Value[isoCode]!.Text })];

    /// <summary>Texts that a language lacks.</summary>
    public IEnumerable<PackError> Missing(IReadOnlyCollection<string> isoCodes) =>
        from text in _texts
        from code in isoCodes
        where string.IsNullOrEmpty(text.Value[code]?.Text)
        select new PackError(text.Value.File, text.Value.Line, $"'{text.Key}' has no text in {code}");
}
