namespace Corvane;

public static partial class Validation
{
    /// <summary>The errors and warnings that were found in one record.</summary>
    public sealed class Result(Flags mask)
    {
        readonly List<(string Message, Flags Flags)> _logs = [];

        public int errors { get; private set; }

        public bool HasErrors => errors > 0;

        /// <summary>Whether there are neither errors nor warnings.</summary>
        public bool Success => _logs.Count == 0;

        /// <summary>All messages, errors first.</summary>
        public IEnumerable<string> Messages => _logs.OrderByDescending(log => log.Flags.HasFlag(Flags.Error)).Select(log => log.Message);

        /// <summary>Adds the message, unless <paramref name="flags"/> contains a flag that the validation's mask excludes.</summary>
        public void Log(string message, Flags flags)
        {
            if ((flags & ~mask) != 0)
                return;
            _logs.Add((message, flags));
            if (flags.HasFlag(Flags.Error))
                errors++;
        }

        public void LogError(string message, Flags flags) => Log("<b><color=red>[ERROR]</color></b> " + message, flags | Flags.Error);

        public void LogWarning(string message, Flags flags) => Log("<b><color=#f58c00>[WARNING]</color></b> " + message, flags | Flags.Warning);

        public void NullRef(string fieldName, string? extra = null) => LogFieldError("Пустая ссылка в параметре ", fieldName, extra, Flags.Default);

        public void NoAsset(string fieldName, string? extra = null) => LogFieldError("Не задан ассет в параметре ", fieldName, extra, Flags.Default);

        public void NoLocKey(string fieldName, string? extra = null) => LogFieldError("Не задан ключ локализации в параметре ", fieldName, extra, Flags.Localization);

        public void Invalid(string fieldName, string? extra = null) => LogFieldError("Некорректное значение в параметре ", fieldName, extra, Flags.Default);

        /// <summary>Warns that something is unlocked only above the highest player level.</summary>
        public void Hidden(string name, int requiredLevel) => LogWarning(
            $"{name} открывается на уровне <b>{requiredLevel}</b>, но максимальный уровень игрока <b>{GlobalConfigs.Instance.maxLevel}</b>", Flags.Default);

        public static string NicifyName(string name) => $"<b>{name}</b>";

        void LogFieldError(string message, string fieldName, string? extra, Flags flags) => LogError($"{message}{NicifyName(fieldName)} {extra}", flags);
    }
}
