namespace Corvane;

/// <summary>The patterns of words that names must not contain. They are in <c>content/singletons/ObsceneWords.json</c>.</summary>
public sealed class ObsceneWords : ScriptableSingleton<ObsceneWords>
{
    /// <summary>The patterns of each language. Names are checked against all of them.</summary>
    public ObsceneKeys[] LanguageKeys = [];

    /// <summary>The patterns of one language: regular expressions that match anywhere in a word, regardless of its case.</summary>
    /// <remarks>Most are compared with the simplified word: in lower case, without look-alikes and repeated letters. "4Dmiiin" becomes "admin".</remarks>
    public sealed class ObsceneKeys
    {
        /// <summary>The look-alikes that are replaced to simplify a word.</summary>
        public LetterUnit[] Letters = [];

        /// <summary>Harmless words that other patterns would match, such as "scunthorpe". Compared with the simplified word, before all others.</summary>
        public string[] GoodWords = [];

        /// <summary>Obscene words. Compared with both the simplified word and the typed one.</summary>
        public string[] ObsceneWords = [];

        /// <summary>Obscene words that simplified words can't match, such as "ass". Compared only with the typed word.</summary>
        public string[] ObsceneWordsOrigin = [];

        /// <summary>Words that are forbidden for other reasons, such as "admin". Compared only with the simplified word.</summary>
        public string[] ForbiddenWords = [];
    }

    /// <summary>A look-alike in lower case, such as "4", and the letter that replaces it, such as "a".</summary>
    public readonly record struct LetterUnit(char Key, char Value);
}
