namespace Corvane;

/// <summary>Checks a loaded configuration for mistakes and reports them in Russian, the designers' language.</summary>
/// <remarks>Each class of records defines its own checks, and this file runs them.</remarks>
public static partial class Validation
{
    /// <summary>The severity and the topic of a message, or of the messages that a caller wants.</summary>
    /// <remarks>
    /// Callers get only messages whose severity and topic are both among their flags. <see cref="DefaultError"/>, for example, selects all errors except for
    /// those in texts.
    /// </remarks>
    [Flags]
    public enum Flags
    {
        All = -1,

        // The severities. Message means both of them.
        Error = 1,
        Warning = 2,
        Message = Error | Warning,

        // The topics: Localization for texts, Default for everything else.
        Default = 4,
        DefaultError = Error | Default,
        DefaultMessage = Message | Default,
        Localization = 8,
        LocalizationMessage = Message | Localization,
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
        LogReports(reports, mask);
        if (throwOnError)
            ThrowErrors(reports);
    }

    /// <summary>Validates all records and returns those with errors or warnings, errors first.</summary>
    public static List<Report> Check(IEnumerable<GameItem> configs, Flags mask)
    {
        // The order matters: if several records share something, such as an icon, the context remembers only the first one.
        var items = configs.OrderByDescending(item => item.ValidationPriority).ToList();
        var context = new Context();
        foreach (var item in items)
            Prepare(item, context);

        var reports = new List<Report>();
        foreach (var item in items)
        {
            var result = CheckItem(item, context, mask);
            if (!result.Success)
                reports.Add(new(item, [.. result.Messages], result.HasErrors));
        }
        return [.. reports.OrderByDescending(report => report.HasErrors)];
    }

    /// <summary>Collects the facts about a record. An exception is only logged, so that the other records are still checked.</summary>
    static void Prepare(GameItem item, Context context)
    {
        try
        {
            item.PreValidate(context);
        }
        catch (Exception exception)
        {
            // "Something failed while preparing the check of the record"
            Logger.Current.LogError($"Чет упало в процессе подготовки к проверки конфига {item}");
            Logger.Current.LogError(exception.ToString());
        }
    }

    /// <summary>Checks a record. An exception counts as an error of the record, so that the record isn't taken for valid.</summary>
    static Result CheckItem(GameItem item, Context context, Flags mask)
    {
        var result = new Result(mask);
        try
        {
            item.Validate(context, result);
        }
        catch (Exception exception)
        {
            // "Something failed while checking the record"
            result.LogError("Чет упало в процессе проверки конфига", Flags.Default);
            result.LogError(exception.ToString(), Flags.Default);
        }
        return result;
    }
}
