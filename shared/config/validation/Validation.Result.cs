namespace Corvane;

public static partial class Validation
{
    /// <summary>The errors and warnings that were found in one record.</summary>
    /// <remarks>
    /// The messages are for the game's designers: they are in Russian, and contain tags such as &lt;b&gt;, with which their tools highlight words.
    /// </remarks>
    /// <param name="mask">The flags of the wanted messages. A message is only kept if all of its flags are wanted.</param>
    public sealed class Result(Flags mask)
    {
        readonly List<(string Message, Flags Flags)> _logs = [];

        /// <summary>The number of errors. Warnings don't count.</summary>
        public int errors { get; private set; }

        public bool HasErrors => errors > 0;

        /// <summary>Whether there are neither errors nor warnings.</summary>
        public bool Success => _logs.Count == 0;

        /// <summary>All messages, errors first.</summary>
        public IEnumerable<string> Messages => _logs.OrderByDescending(log => log.Flags.HasFlag(Flags.Error)).Select(log => log.Message);

        /// <summary>Adds a message if its severity and its topic are wanted.</summary>
        public void Log(string message, Flags flags)
        {
            bool isWanted = (flags & ~mask) == 0;
            if (!isWanted)
                return;
            _logs.Add((message, flags));
            if (flags.HasFlag(Flags.Error))
                errors++;
        }

        public void LogError(string message, Flags flags) => Log("<b><color=red>[ERROR]</color></b> " + message, flags | Flags.Error);

        public void LogWarning(string message, Flags flags) => Log("<b><color=#f58c00>[WARNING]</color></b> " + message, flags | Flags.Warning);

        // Errors in a single field. The text in "extra" follows the field's name, for example to say which element of a list is meant.

        /// <summary>Reports a field that refers to no record.</summary>
        public void NullRef(string fieldName, string? extra = null) => LogFieldError("Пустая ссылка в параметре ", fieldName, extra, Flags.Default);

        /// <summary>Reports a field without a picture or another asset.</summary>
        public void NoAsset(string fieldName, string? extra = null) => LogFieldError("Не задан ассет в параметре ", fieldName, extra, Flags.Default);

        /// <summary>Reports a text field without a key.</summary>
        public void NoLocKey(string fieldName, string? extra = null) => LogFieldError("Не задан ключ локализации в параметре ", fieldName, extra, Flags.Localization);

        /// <summary>Reports a field with a value that isn't allowed.</summary>
        public void Invalid(string fieldName, string? extra = null) => LogFieldError("Некорректное значение в параметре ", fieldName, extra, Flags.Default);

        /// <summary>Warns that something is unlocked only above the highest player level.</summary>
        public void Hidden(string name, int requiredLevel) => LogWarning(
            $"{name} открывается на уровне <b>{requiredLevel}</b>, но максимальный уровень игрока <b>{GlobalConfigs.Instance.maxLevel}</b>", Flags.Default);

        /// <summary>Highlights the name of a field or record in a message.</summary>
        public static string NicifyName(string name) => $"<b>{name}</b>";

        void LogFieldError(string message, string fieldName, string? extra, Flags flags) => LogError($"{message}{NicifyName(fieldName)} {extra}", flags);
    }
}
