namespace Corvane;

/// <summary>A language: its texts, and the rules for its plural forms.</summary>
/// <remarks>The content files define the languages. Locale.Current.cs contains the language in which players see the game now.</remarks>
public partial class Locale
{
    /// <summary>The code that identifies the language in settings and saved choices.</summary>
    public string isoCode = "";

    /// <summary>The usual code of the language with two letters, such as "en". The support service and the choice of fonts need it.</summary>
    public string isoCode2Chars = "";

    /// <summary>Whether the language has an Asian script. Texts can have other font sizes in such languages.</summary>
    public bool isAsian;

    /// <summary>The device languages for which the game starts in this language.</summary>
    public string[] systemLanguages = [];

    /// <summary>The name of the language in the language itself, as players see it when choosing one.</summary>
    public string name = "";

    public LocaleItem[] locale = [];

    public bool HasSystemLanguage(string language) => systemLanguages.Contains(language);

    /// <summary>Searches for a text in this language, which needn't be the current one. Returns null if there is none.</summary>
    public string? SlowLocalize(string key) => locale.FirstOrDefault(item => item.key == key).value;

    /// <summary>Returns the text, or null if it must not be shown in this language.</summary>
    public virtual string? CensorString(string text) => text;

    public override string ToString() => $"{name} ({GetType().Name})";

    /// <summary>Returns the index of the plural form for a number. By default, the first form is for 1, and the second for all other numbers.</summary>
    /// <param name="count">The number.</param>
    /// <param name="formsCount">The number of forms that the text offers. Languages with more than two forms need it.</param>
    protected virtual int GetCountableFormInner(int count, int formsCount) => count == 1 ? 0 : 1;

    public struct LocaleItem
    {
        public string key;
        public string value;
    }
}
