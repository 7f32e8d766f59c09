using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Corvane;

/// <summary>One language: its texts, and how it chooses the form of a word that goes with a number.</summary>
public class Locale
{
    static readonly HashSet<ILStringListener> Listeners = [];

    /// <summary>What was shown for keys that the current language lacks. The local server's thread asks, too.</summary>
    static readonly ConcurrentDictionary<string, string> Fallbacks = new();

    /// <summary>The texts of the current language. A key that stands several times has alternatives.</summary>
    static Dictionary<string, string[]> s_texts = [];

    static Locale? s_placeholderLocale;

    /// <summary>The name by which settings and saved choices know the language.</summary>
    public string isoCode = "";

    public string isoCode2Chars = "";

    /// <summary>Needs the text sizes of Asian scripts.</summary>
    public bool isAsian;

    /// <summary>The languages of devices that start with this one.</summary>
    public string[] systemLanguages = [];

    /// <summary>Shown as it stands in the list of languages.</summary>
    public string name = "";

    public LocaleItem[] locale = [];

    public static Locale? current { get; private set; }

    /// <summary>Raised with each change of the language: what was made under another number is out of date.</summary>
    public static int langVersion { get; private set; }

    /// <summary>Listeners may come and go while they are told.</summary>
    public static void SetLocale(Locale locale)
    {
        Logger.Current.Log($"SetLocale: {locale}");
        if (locale == current)
            return;
        current = locale;
        s_texts = locale.locale.GroupBy(item => item.key).ToDictionary(group => group.Key, group => group.Select(item => item.value).ToArray());
        langVersion++;
        foreach (var listener in Listeners.ToArray())
            listener.LstringChange();
    }

    /// <summary>The language of last resort.</summary>
    public static void SetPlaceholderLocale(Locale locale)
    {
        s_placeholderLocale = locale;
        Fallbacks.Clear();
    }

    /// <summary>A listener stays until it leaves by itself.</summary>
    public static void Subscribe(ILStringListener listener) => Listeners.Add(listener);

    public static void Unsubscribe(ILStringListener listener) => Listeners.Remove(listener);

    /// <summary>
    /// The text of a key, one of its alternatives if there are several. Without one it is the text of the language of
    /// last resort, and then the key itself.
    /// </summary>
    public static string GetRawLocalization(string? key, string? placeholder)
    {
        if (string.IsNullOrEmpty(key))
        {
            if (current != null)
                Logger.Current.LogWarning($"Locale Error: Key is empty. Lang={current.isoCode}, Placeholder={placeholder}");
            return "";
        }
        if (s_texts.TryGetValue(key, out string[]? texts))
            return texts.Length == 1 ? texts[0] : texts[RandomNumberGenerator.GetInt32(texts.Length)];

        string text = s_placeholderLocale is { } other ? Fallbacks.GetOrAdd(key, static (missing, other) => other.SlowLocalize(missing) ?? missing, other) : key;
        Logger.Current.LogWarning($"Locale Error: No translation. Lang={current?.isoCode}, Key={key}, Show value={text}");
        return text;
    }

    /// <summary>Which of the forms of a word goes with a number in the current language.</summary>
    public static int GetCountableForm(int count, int formsCount) => current?.GetCountableFormInner(count, formsCount) ?? 0;

    public bool HasSystemLanguage(string language) => systemLanguages.Contains(language);

    /// <summary>Looks through the texts of this very language one by one.</summary>
    public string? SlowLocalize(string key) => locale.FirstOrDefault(item => item.key == key).value;

    /// <summary>None for a text that must not be shown in this language.</summary>
    public virtual string? CensorString(string text) => text;

    public override string ToString() => $"{name} ({GetType().Name})";

    protected virtual int GetCountableFormInner(int count, int formsCount) => count == 1 ? 0 : 1;

    public struct LocaleItem
    {
        public string key;
        public string value;
    }
}
