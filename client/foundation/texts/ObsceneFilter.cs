using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>Replaces obscene words in a name by asterisks: <c>nickname = ObsceneFilter.Filter(typed, checkWithoutSpaces: true)</c>.</summary>
public sealed partial class ObsceneFilter
{
    /// <summary>The maximum time for one pattern. Without it, a player could block the game with a special text.</summary>
    static readonly TimeSpan PatternTimeout = TimeSpan.FromMilliseconds(50);

    static readonly ConcurrentDictionary<string, Regex> Patterns = [];

    readonly List<string> _badWords = [];

    ObsceneFilter(string text) => result = text;

    /// <summary>The text, in which asterisks replace obscene words.</summary>
    public string result { get; private set; }

    /// <summary>The obscene words, in the order of the text.</summary>
    public IReadOnlyList<string> badWords => _badWords;

    /// <summary>Whether the whole text is obscene when it is read without spaces.</summary>
    public bool isBadPhrase { get; private set; }

    /// <summary>Replaces the obscene words in a text by asterisks.</summary>
    /// <param name="checkWithoutSpaces">Whether to find words that have spaces or dots between their letters, too.</param>
    public static string? Filter(string? text, bool checkWithoutSpaces) => string.IsNullOrEmpty(text) ? text : FilterText(text, checkWithoutSpaces).result;

    /// <inheritdoc cref="Filter"/>
    public static ObsceneFilter FilterText(string text, bool checkWithoutSpaces)
    {
        var filter = new ObsceneFilter(text);
        filter.FilterPattern(ObsceneWords.instance?.LanguageKeys ?? [], checkWithoutSpaces);
        filter.ReplaceBadWord();
        return filter;
    }

    void FilterPattern(ObsceneWords.ObsceneKeys[] languages, bool checkWithoutSpaces)
    {
        bool IsBad(string word) => word.Length > 0 && Array.Exists(languages, language => !CheckWord(word, language));

        isBadPhrase = checkWithoutSpaces && IsBad(Separators().Replace(result, ""));
        _badWords.AddRange(Separators().Split(result).Where(IsBad));
    }

    void ReplaceBadWord()
    {
        if (isBadPhrase)
            result = ReplaceToStars(result);
        else
            foreach (string word in badWords)
                result = result.Replace(word, ReplaceToStars(word), StringComparison.Ordinal);
    }

    static bool CheckWord(string word, ObsceneWords.ObsceneKeys language)
    {
        string prepared = PrepareWord(word, language.Letters);
        if (IsMatch(prepared, language.GoodWords))
            return true;
        return !IsMatch(prepared, language.ObsceneWords)
            && !IsMatch(word, language.ObsceneWords)
            && !IsMatch(word, language.ObsceneWordsOrigin)
            && !IsMatch(prepared, language.ForbiddenWords);
    }

    /// <summary>Simplifies a word: converts it to lower case, replaces look-alike characters, and removes repeated letters.</summary>
    static string PrepareWord(string word, ObsceneWords.LetterUnit[] letters)
    {
        char Replace(char typed)
        {
            int index = Array.FindIndex(letters, letter => letter.Key == typed);
            return index < 0 ? typed : letters[index].Value;
        }

        return Repetitions().Replace(string.Concat(word.ToLowerInvariant().Select(Replace)), "$1");
    }

    static bool IsMatch(string word, string[] patterns) => Array.Exists(patterns, pattern =>
    {
        try
        {
            return Patterns.GetOrAdd(pattern, text => new(text, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant, PatternTimeout)).IsMatch(word);
        }
        catch (RegexMatchTimeoutException)
        {
            Log.Warning($"The pattern '{pattern}' took too long for the word '{word}'.");
            return false;
        }
    });

    /// <summary>Replaces letters by asterisks. Keeps the first and last character if the text has at least three.</summary>
    static string ReplaceToStars(string text) =>
        text.Length < 3 ? Letters().Replace(text, "*") : text[0] + Letters().Replace(text[1..^1], "*") + text[^1];

    [GeneratedRegex(@"\s+|[^\w\d\u00C0-\u02b8\u0390-\u1000]+")]
    private static partial Regex Separators();

    [GeneratedRegex(@"(.)\1+")]
    private static partial Regex Repetitions();

    [GeneratedRegex(@"\w")]
    private static partial Regex Letters();
}
