namespace Cheats.Widgets;

public sealed class LocaleCheats() : BaseCheatWidget("Locale")
{
    static readonly string[] QuickCodes = ["Rus", "Eng"];

    /// <summary>The codes of all languages. They are filled in later, because the console already exists before the languages are loaded.</summary>
    string[] _locales = [];

    bool _showsAll;

    /// <summary>Changes the language, and saves the choice. If the game doesn't have a language with this code, it uses the default one.</summary>
    public static async Task SetLocale(string code)
    {
        Locale.SetLocale(GlobalConfigs.Instance.GetLocale(code)!);
        await new Status.UpdateSettings { langISO = code };
    }

    protected override void OnDraw(DebugGui gui)
    {
        bool isHighlighted = TextOverlap.IsHighlighted;
        if (gui.Toggle("Highlight not fitting text", ref isHighlighted))
        {
            TextOverlap.IsHighlighted = isHighlighted;
            UpdateLastUsedWidget();
        }
        if (_locales.Length == 0)
            _locales = [.. GlobalConfigs.Instance.locales.Select(locale => locale.isoCode).Order(StringComparer.Ordinal)];
        int selected = Array.IndexOf(_locales, Locale.current?.isoCode), chosen = selected;
        using (gui.Row())
        {
            foreach (string code in QuickCodes)
                if (gui.Button(code, Locale.current?.isoCode == code ? Color.Hex(0x2C7A3A) : null))
                    chosen = Array.IndexOf(_locales, code);
            if (gui.Button("Show all locales"))
                _showsAll = !_showsAll;
        }
        if (_showsAll)
            gui.Choice("", ref chosen, _locales, columns: 5);
        if (chosen < 0 || chosen == selected)
            return;
        UpdateLastUsedWidget();
        SetLocale(_locales[chosen]).Forget();
    }
}
