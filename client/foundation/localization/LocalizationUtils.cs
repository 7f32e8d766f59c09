namespace Corvane;

/// <summary>Describes requirements to players, and shows developers which texts are too long.</summary>
public static class LocalizationUtils
{
    /// <summary>Returns a short text for a requirement, such as "Level 12". Null if there is no requirement.</summary>
    public static LString? ToLString(this Requirement? requirement) => Describe(requirement, other => GlobalKeys.RequirementTypes[other.type]![other.value]);

    /// <summary>Returns only the number of a requirement, such as "12", for use beside an icon. Null if there is no requirement.</summary>
    public static LString? ToLStringShort(this Requirement? requirement) => Describe(requirement, other => other.value);

    /// <summary>Opens a developer panel with details about a text that is too long for its label.</summary>
    public static void ShowNotFittingTextWindow(LTextBase text)
    {
        string key = text.locale?.keySource?.key ?? "";
        IDisposable? window = null;
        window = App.Debug.Add(key, gui =>
        {
            if (text.IsDestroyed || gui.Button("Закрыть"))
            {
                window!.Dispose();
                return;
            }
            gui.Text($"Ключ: <{key}>");
            if (gui.Button("Скопировать ключ"))
                App.Platform.Clipboard = key;
            gui.Text($"Полный текст: <{text.label.Text}>");
            if (gui.Button("Скопировать полный текст"))
                App.Platform.Clipboard = text.label.Text;
            gui.Text($"Текстовое поле {text.Object.Name} находится в окне {text.Object.Scene?.Name}");
        });
        App.Debug.IsOpen = true;
    }

    static LString? Describe(Requirement? requirement, Func<Requirement, LString> describe) => requirement switch
    {
        null => null,
        { target: LString text } => text,
        { type: Requirement.Type.Timestamp } => new LTimeLeft(new(requirement.value)),
        _ => describe(requirement),
    };
}
