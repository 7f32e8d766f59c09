namespace Corvane;

public static partial class Validation
{
    /// <summary>The beginning of the first and the last line, which makes these lines easy to find in a long log.</summary>
    const string Banner = "////////////////////";

    /// <summary>The errors and warnings about one record.</summary>
    public sealed record Report(GameItem Item, IReadOnlyList<string> Messages, bool HasErrors)
    {
        /// <summary>All messages below a title, which says "Validation errors in the record" even if there are only warnings.</summary>
        /// <remarks>The text is for the game's designers. They read Russian, and their tools show the tags as bold and coloured words.</remarks>
        public string Text => $"Ошибки валидации в конфиге <b>{Item.assetName}</b>\n\n" + string.Concat(Messages.Select(message => message + "\n"));
    }

    /// <summary>Logs the reports, those with errors as errors and the others as warnings.</summary>
    /// <param name="mask">The flags with which the configuration was checked.</param>
    static void LogReports(List<Report> reports, Flags mask)
    {
        Logger.Current.Log($"{Banner} Validation started ({mask})");
        foreach (var report in reports)
            if (report.HasErrors)
                Logger.Current.LogError(report.Text);
            else
                Logger.Current.LogWarning(report.Text);

        int errors = reports.Count(report => report.HasErrors);
        string errorCount = errors > 0 ? $"(<b><color=red>{errors} errors</color></b>)" : "";
        Logger.Current.Log($"{Banner} Validation complete: {reports.Count} messages {errorCount}");
    }

    /// <summary>Throws an exception with all reports that contain errors. Does nothing if there are only warnings.</summary>
    static void ThrowErrors(List<Report> reports)
    {
        var errors = reports.FindAll(report => report.HasErrors);
        if (errors.Count > 0)
            throw new InvalidDataException("Validation errors:\n" + string.Concat(errors.Select(report => report.Text + "\n")));
    }
}
