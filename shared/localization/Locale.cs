using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Corvane;

/// <summary>A language: its texts, and the rules for its plural forms.</summary>
public class Locale
{
    static readonly HashSet<ILStringListener> Listeners = [];

    /// <summary>
    /// The texts that replaced missing translations, by key. The client and the local server use them on different
    /// threads.
    /// </summary>
    static readonly ConcurrentDictionary<string, string> Fallbacks = new();

    /// <summary>The texts of the current language by key. If a key has several texts, each use chooses one at random. Content files define only one.</summary>
    static Dictionary<string, string[]> s_texts = [];

    static Locale? s_placeholderLocale;

    /// <summary>The code that identifies the language in settings and saved choices.</summary>
    public string isoCode = "";

    public string isoCode2Chars = "";

    /// <summary>Whether the language has an Asian script. Texts can have other font sizes in such languages.</summary>
    public bool isAsian;

    /// <summary>The device languages for which the game starts in this language.</summary>
    public string[] systemLanguages = [];

    /// <summary>The name of the language in the language itself, as players see it when choosing one.</summary>
    public string name = "";

    public LocaleItem[] locale = [];

    public static Locale? current { get; private set; }

    /// <summary>Increases with every change of the language, so that outdated cached texts can be detected.</summary>
    public static int langVersion { get; private set; }

    /// <summary>Changes the current language and notifies all listeners. They may unsubscribe while this method runs.</summary>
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

    /// <summary>Sets the language whose texts replace missing translations.</summary>
    public static void SetPlaceholderLocale(Locale locale)
    {
        s_placeholderLocale = locale;
        Fallbacks.Clear();
    }

    /// <summary>Notifies the listener each time the language changes, until <see cref="Unsubscribe"/> is called.</summary>
    public static void Subscribe(ILStringListener listener) => Listeners.Add(listener);

    public static void Unsubscribe(ILStringListener listener) => Listeners.Remove(listener);

    /// <summary>Returns the text for a key in the current language. If the key has several texts, chooses one at random.</summary>
    /// <remarks>
    /// If the translation is missing, returns the text in the language from <see cref="SetPlaceholderLocale"/>, or the key itself. The
    /// <paramref name="placeholder"/> only appears in the log.
    /// </remarks>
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

        string text = s_placeholderLocale is { } other
            ? Fallbacks.GetOrAdd(key, static (missing, other) => other.SlowLocalize(missing) ?? missing, other)
            : key;
        Logger.Current.LogWarning($"Locale Error: No translation. Lang={current?.isoCode}, Key={key}, Show value={text}");
        return text;
    }

    /// <summary>Returns the index of the plural form for a number in the current language.</summary>
    public static int GetCountableForm(int count, int formsCount) => current?.GetCountableFormInner(count, formsCount) ?? 0;

    public bool HasSystemLanguage(string language) => systemLanguages.Contains(language);

    /// <summary>Searches for a text in this language, which needn't be the current one. Returns null if there is none.</summary>
    public string? SlowLocalize(string key) => locale.FirstOrDefault(item => item.key == key).value;

    /// <summary>Returns the text, or null if it must not be shown in this language.</summary>
    public virtual string? CensorString(string text) => text;

    public override string ToString() => $"{name} ({GetType().Name})";

    protected virtual int GetCountableFormInner(int count, int formsCount) => count == 1 ? 0 : 1;

    public struct LocaleItem
    {
        public string key;
        public string value;
    }
}
