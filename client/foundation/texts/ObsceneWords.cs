namespace Corvane;

/// <summary>What names must not hold. <c>content/singletons/ObsceneWords.json</c> lists it.</summary>
public sealed class ObsceneWords : ScriptableSingleton<ObsceneWords>
{
    /// <summary>One entry for each language. All are tried on every name.</summary>
    public ObsceneKeys[] LanguageKeys = [];

    /// <summary>Patterns are regular expressions that match anywhere in a word, whatever its case.</summary>
    public sealed class ObsceneKeys
    {
        /// <summary>Characters that stand for others because they look alike.</summary>
        public LetterUnit[] Letters = [];

        /// <summary>Whatever else matches, these are clean. Tried on the prepared word.</summary>
        public string[] GoodWords = [];

        /// <summary>Tried on the prepared word and on the one that was typed.</summary>
        public string[] ObsceneWords = [];

        /// <summary>Tried on the typed word only.</summary>
        public string[] ObsceneWordsOrigin = [];

        /// <summary>Tried on the prepared word only, last.</summary>
        public string[] ForbiddenWords = [];
    }

    public readonly record struct LetterUnit(char Key, char Value);
}
