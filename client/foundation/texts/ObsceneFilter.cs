using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>Replaces obscene words in a name by asterisks: <c>nickname = ObsceneFilter.Filter(typed, checkWithoutSpaces: true)</c>.</summary>
public sealed partial class ObsceneFilter
{
    /// <summary>The maximum time for one pattern. Without it, a player could block the game with a special text.</summary>
    static readonly TimeSpan PatternTimeout = TimeSpan.FromMilliseconds(50);

    static readonly ConcurrentDictionary<string, Regex> Patterns = [];

    ObsceneFilter(string text, bool checkWithoutSpaces)
    {
        // An obscene word with spaces or dots between its letters is only found when they are removed. Its position is unknown, so the whole text is masked.
        isBadPhrase = checkWithoutSpaces && IsObscene(Separators().Replace(text, ""));
        badWords = FilterPattern(Separators().Split(text));
        result = ReplaceBadWord(text);
    }

    /// <summary>The text, in which asterisks replace obscene words.</summary>
    public string result { get; }

    /// <summary>The obscene words, in the order of the text.</summary>
    public IReadOnlyList<string> badWords { get; }

    /// <summary>Whether the whole text is obscene when it is read without spaces.</summary>
    public bool isBadPhrase { get; }

    /// <summary>Replaces the obscene words in a text by asterisks.</summary>
    /// <param name="checkWithoutSpaces">Whether to find words that have spaces or dots between their letters, too.</param>
    public static string? Filter(string? text, bool checkWithoutSpaces) => string.IsNullOrEmpty(text) ? text : FilterText(text, checkWithoutSpaces).result;

    /// <summary>Replaces the obscene words in a text by asterisks, and also returns which words they are.</summary>
    /// <inheritdoc cref="Filter"/>
    public static ObsceneFilter FilterText(string text, bool checkWithoutSpaces) => new(text, checkWithoutSpaces);

    /// <summary>Returns those of the words that are obscene in any language.</summary>
    static string[] FilterPattern(string[] words) => Array.FindAll(words, IsObscene);

    static bool IsObscene(string word) =>
        word.Length > 0 && Array.Exists(ObsceneWords.instance?.LanguageKeys ?? [], language => !CheckWord(word, language));

    string ReplaceBadWord(string text)
    {
        if (isBadPhrase)
            return ReplaceToStars(text);
        // Each obscene word is masked everywhere, also inside longer words. If one of those is obscene, too, and comes later, its other letters stay visible.
        foreach (string word in badWords)
            text = text.Replace(word, ReplaceToStars(word), StringComparison.Ordinal);
        return text;
    }

    /// <summary>Returns whether a word is harmless in a language.</summary>
    static bool CheckWord(string word, ObsceneWords.ObsceneKeys language)
    {
        string prepared = PrepareWord(word, language.Letters);
        if (IsMatch(prepared, language.GoodWords))
            return true;
        bool isObscene = IsMatch(prepared, language.ObsceneWords)
            || IsMatch(word, language.ObsceneWords)
            || IsMatch(word, language.ObsceneWordsOrigin)
            || IsMatch(prepared, language.ForbiddenWords);
        return !isObscene;
    }

    /// <summary>Simplifies a word: converts it to lower case, replaces look-alike characters, and removes repeated letters.</summary>
    static string PrepareWord(string word, ObsceneWords.LetterUnit[] letters)
    {
        char Replace(char typed) => letters.Where(letter => letter.Key == typed).Select(letter => letter.Value).FirstOrDefault(typed);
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

    // The ranges contain the vowel signs of Asian scripts that \w lacks.
    [GeneratedRegex(@"[^\w\u00C0-\u02b8\u0390-\u1000]+")]
    private static partial Regex Separators();

    [GeneratedRegex(@"(.)\1+")]
    private static partial Regex Repetitions();

    [GeneratedRegex(@"\w")]
    private static partial Regex Letters();
}
