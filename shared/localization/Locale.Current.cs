using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Corvane;

// The current language, in which players see the game.
// Only the client's main thread changes the language and subscribes to changes. The local server also reads texts, on another thread.
public partial class Locale
{
    static readonly HashSet<ILStringListener> Listeners = [];

    /// <summary>The texts that replaced missing translations, by key. Filled by <see cref="GetRawLocalization"/>, so on several threads.</summary>
    static readonly ConcurrentDictionary<string, string> Fallbacks = new();

    /// <summary>The texts of the current language by key. Never changed, but replaced as a whole, because several threads read it.</summary>
    /// <remarks>If a key has several texts, each lookup chooses one at random. At present, content files define only one.</remarks>
    static Dictionary<string, string[]> s_texts = [];

    /// <summary>The language whose texts replace missing translations.</summary>
    static Locale? s_placeholderLocale;

    /// <summary>The current language. Null until the game has loaded its content.</summary>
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

    /// <summary>Returns the text for a key in the current language.</summary>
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
            return texts.Length == 1 ? texts[0] : ChooseAny(texts);

        string text = s_placeholderLocale is { } other
            ? Fallbacks.GetOrAdd(key, static (missing, other) => other.SlowLocalize(missing) ?? missing, other)
            : key;
        Logger.Current.LogWarning($"Locale Error: No translation. Lang={current?.isoCode}, Key={key}, Show value={text}");
        return text;
    }

    /// <summary>Returns the index of the plural form for a number in the current language.</summary>
    /// <param name="count">The number.</param>
    /// <param name="formsCount">The number of forms that the text offers.</param>
    public static int GetCountableForm(int count, int formsCount) => current?.GetCountableFormInner(count, formsCount) ?? 0;

    /// <summary>Chooses a text without the profile's random numbers, because the choice must not change the profile.</summary>
    static string ChooseAny(string[] texts) => texts[RandomNumberGenerator.GetInt32(texts.Length)];
}
