namespace Corvane;

/// <summary>Checks a loaded configuration for mistakes and reports them in Russian, the designers' language.</summary>
public static partial class Validation
{
    /// <summary>The severity of a message, combined with its topic: <see cref="Default"/> or <see cref="Localization"/>.</summary>
    /// <remarks>Callers of the validation pass a mask. They get only messages whose severity and topic are both part of it.</remarks>
    [Flags]
    public enum Flags
    {
        All = -1,
        Error = 1,
        Warning = 2,
        Message = Error | Warning,
        Default = 4,
        DefaultError = Error | Default,
        DefaultMessage = Message | Default,
        Localization = 8,
        LocalizationMessage = Message | Localization,
    }

    /// <summary>The errors and warnings about one record.</summary>
    public sealed record Report(GameItem Item, IReadOnlyList<string> Messages, bool HasErrors)
    {
        public string Text => $"Ошибки валидации в конфиге <b>{Item.assetName}</b>\n\n" + string.Concat(Messages.Select(message => message + "\n"));
    }

    /// <summary>Validates all records and logs what is wrong, records with errors first.</summary>
    /// <param name="configs">The records of the loaded configuration.</param>
    /// <param name="mask">The flags of the messages to include.</param>
    /// <param name="throwOnError">Whether to throw an exception if there are errors, for example to stop a build.</param>
    public static void Validate(IEnumerable<GameItem> configs, Flags mask, bool throwOnError)
    {
        var reports = Check(configs, mask);
        if (reports.Count == 0)
            return;

        int errors = reports.Count(report => report.HasErrors);
        Logger.Current.Log($"//////////////////// Validation started ({mask})");
        foreach (var report in reports)
            if (report.HasErrors)
                Logger.Current.LogError(report.Text);
            else
                Logger.Current.LogWarning(report.Text);
        Logger.Current.Log($"//////////////////// Validation complete: {reports.Count} messages " +
            (errors > 0 ? $"(<b><color=red>{errors} errors</color></b>)" : ""));

        if (errors > 0 && throwOnError)
            throw new InvalidDataException(
                "Validation errors:\n" + string.Concat(reports.Where(report => report.HasErrors).Select(report => report.Text + "\n")));
    }

    /// <summary>Validates all records and returns those with errors or warnings, errors first.</summary>
    public static List<Report> Check(IEnumerable<GameItem> configs, Flags mask)
    {
        var items = configs.OrderByDescending(item => item.ValidationPriority).ToList();
        var context = new Context();
        foreach (var item in items)
            Prepare(item, context);

        var reports = new List<Report>();
        foreach (var item in items)
        {
            var result = Check(item, context, mask);
            if (!result.Success)
                reports.Add(new(item, [.. result.Messages], result.HasErrors));
        }
        return [.. reports.OrderByDescending(report => report.HasErrors)];
    }

    /// <summary>Does nothing yet. It is meant to check an object's fields by their attributes, but no attribute defines a check.</summary>
    public static void ValidateFields(object target, Context context, Result result, string? extra)
    {
    }

    /// <summary>Checks that players can get the item <paramref name="config"/> at the lowest level at which another record requires it.</summary>
    public static void ValidateUsage(GameItem config, Context context, Result result)
    {
        var required = context.GetUsage(config.itemId, required: true);
        var received = context.GetUsage(config.itemId, required: false);
        if (received is not null)
        {
            if (required?.Level < received.Level)
                result.LogError($"Требуется {required}, но производится {received}", Flags.Default);
        }
        else if (config is ItemData)
        {
            if (required is not null)
                result.LogError($"Нигде не производится, но требуется {required}", Flags.Default);
            else
                result.LogWarning("Нигде не производится", Flags.Default);
        }
    }

    /// <summary>Checks that the record has an icon and, unless <paramref name="iconCanBeRepeated"/>, that no other record uses the same one.</summary>
    public static void ValidateIcon(GameItem config, Context context, Result result, bool iconCanBeRepeated)
    {
        if (config.icon.IsNull())
            result.LogError("Не задана иконка", Flags.Default);
        else if (!iconCanBeRepeated && context.GetConfig(config.icon) is { } other && !ReferenceEquals(other, config))
            result.LogError($"Иконка используется также в <b>{other.assetName}</b>", Flags.Default);
    }

    static void Prepare(GameItem item, Context context)
    {
        try
        {
            item.PreValidate(context);
        }
        catch (Exception exception)
        {
            Logger.Current.LogError($"Чет упало в процессе подготовки к проверки конфига {item}");
            Logger.Current.LogError(exception.ToString());
        }
    }

    static Result Check(GameItem item, Context context, Flags mask)
    {
        var result = new Result(mask);
        try
        {
            item.Validate(context, result);
        }
        catch (Exception exception)
        {
            // Report an exception as an error of the record, so that the record isn't taken for valid.
            result.LogError("Чет упало в процессе проверки конфига", Flags.Default);
            result.LogError(exception.ToString(), Flags.Default);
        }
        return result;
    }
}
