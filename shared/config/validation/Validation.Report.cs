namespace Corvane;

public static partial class Validation
{
    /// <summary>The errors and warnings about one record.</summary>
    public sealed record Report(GameItem Item, IReadOnlyList<string> Messages, bool HasErrors)
    {
        public string Text => $"Ошибки валидации в конфиге <b>{Item.assetName}</b>\n\n" + string.Concat(Messages.Select(message => message + "\n"));
    }

    /// <summary>Logs the reports, those with errors as errors and the others as warnings.</summary>
    /// <param name="reports">The reports.</param>
    /// <param name="mask">The flags with which the configuration was checked.</param>
    static void LogReports(List<Report> reports, Flags mask)
    {
        int errors = reports.Count(report => report.HasErrors);
        Logger.Current.Log($"//////////////////// Validation started ({mask})");
        foreach (var report in reports)
            if (report.HasErrors)
                Logger.Current.LogError(report.Text);
            else
                Logger.Current.LogWarning(report.Text);
        Logger.Current.Log($"//////////////////// Validation complete: {reports.Count} messages " +
            (errors > 0 ? $"(<b><color=red>{errors} errors</color></b>)" : ""));
    }

    /// <summary>Throws an exception with all reports that contain errors. Does nothing if there are only warnings.</summary>
    static void ThrowErrors(List<Report> reports)
    {
        var errors = reports.FindAll(report => report.HasErrors);
        if (errors.Count > 0)
            throw new InvalidDataException("Validation errors:\n" + string.Concat(errors.Select(report => report.Text + "\n")));
    }
}
