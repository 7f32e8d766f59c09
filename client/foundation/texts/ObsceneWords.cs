namespace Corvane;

/// <summary>The patterns of words that names must not contain. They are in <c>content/singletons/ObsceneWords.json</c>.</summary>
public sealed class ObsceneWords : ScriptableSingleton<ObsceneWords>
{
    /// <summary>The patterns of each language. Names are checked against all of them.</summary>
    public ObsceneKeys[] LanguageKeys = [];

    /// <summary>The patterns of one language: regular expressions that match anywhere in a word, regardless of its case.</summary>
    /// <remarks>Some patterns are compared with a simplified word: in lower case, with look-alikes replaced and repetitions removed.</remarks>
    public sealed class ObsceneKeys
    {
        /// <summary>The look-alike characters, and the letters that replace them in the simplified form of a word, see <see cref="ObsceneKeys"/>.</summary>
        public LetterUnit[] Letters = [];

        /// <summary>The patterns of allowed words, which override the other patterns of this language.</summary>
        /// <remarks>These patterns are compared only with the simplified form of a word, see <see cref="ObsceneKeys"/>.</remarks>
        public string[] GoodWords = [];

        /// <summary>The patterns that are compared with both the typed word and its simplified form, see <see cref="ObsceneKeys"/>.</summary>
        public string[] ObsceneWords = [];

        /// <summary>The patterns that are compared only with the word as it was typed.</summary>
        public string[] ObsceneWordsOrigin = [];

        /// <summary>The patterns that are compared only with the simplified form of a word, see <see cref="ObsceneKeys"/>.</summary>
        public string[] ForbiddenWords = [];
    }

    public readonly record struct LetterUnit(char Key, char Value);
}
