namespace Cheats.Widgets;

/// <summary>Lets testers switch the language, and marks texts that don't fit into their labels.</summary>
public sealed class LocaleCheats() : BaseCheatWidget("Locale")
{
    string[] _locales = [];
    bool _showsAll;

    /// <summary>Shows all texts in this language, and saves the choice. An unknown code means the default language, also after a restart.</summary>
    public static async Task SetLocale(string code)
    {
        Locale.SetLocale(GlobalConfigs.Instance.GetLocale(code)!);
        await new Status.UpdateSettings { langISO = code };
    }

    protected override void OnDraw(DebugGui gui)
    {
        bool isHighlighted = TextOverlap.IsHighlighted;
        if (gui.Toggle("Highlight not fitting text", ref isHighlighted))
            UpdateLastUsedWidget();
        TextOverlap.IsHighlighted = isHighlighted;
        // Filled here, because the console is usually created before the languages are loaded.
        if (_locales.Length == 0)
            _locales = [.. GlobalConfigs.Instance.locales.Select(locale => locale.isoCode).Order(StringComparer.Ordinal)];
        using (gui.Row())
        {
            // The game's main languages have buttons of their own.
            foreach (string code in (ReadOnlySpan<string>)["Rus", "Eng"])
                if (gui.Button(code, code == Locale.current?.isoCode ? Color.Hex(0x2C7A3A) : null))
                    Choose(code);
            if (gui.Button("Show all locales"))
                _showsAll = !_showsAll;
        }
        int index = Array.IndexOf(_locales, Locale.current?.isoCode);
        if (_showsAll && gui.Choice("", ref index, _locales, columns: 5))
            Choose(_locales[index]);
    }

    void Choose(string code)
    {
        if (code == Locale.current?.isoCode || !_locales.Contains(code))
            return;
        UpdateLastUsedWidget();
        SetLocale(code).Forget();
    }
}
