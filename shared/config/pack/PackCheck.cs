using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>Finds mistakes in the content that only show when the whole configuration is loaded.</summary>
public static partial class PackCheck
{
    /// <summary>Loads a configuration and checks it. Only for tools, because it replaces the configuration that the process uses.</summary>
    public static async Task<List<PackError>> Run(PackSet set, Validation.Flags mask = Validation.Flags.DefaultError)
    {
        var errors = new List<PackError>();
        foreach (var item in set.Items)
            Try(set, item, item.Init, errors);

        var logic = new SharedLogicCore("");
        await logic.Configure();
        await logic.LoadConfigs(set.Items, "check", initGlobalData: false);
        // After an error, some records aren't completely initialized, and the other checks would fail because of that.
        return errors.Count > 0 ? errors : FindMistakes(set, mask);
    }

    /// <summary>Checks a configuration that is already loaded.</summary>
    public static List<PackError> FindMistakes(PackSet set, Validation.Flags mask = Validation.Flags.DefaultError)
    {
        var errors = new List<PackError>();
        foreach (var type in PackClasses.MissingSingletons(set.Items))
            errors.Add(new("features.json", 1, $"no file contains the record '{PackClasses.NameOf(type)}'; add it as {{}} if it needs no data yet"));
        if (errors.Count > 0)
            return errors;

        Try(set, GlobalConfigs.Owner!, () => _ = ItemsMap.Instance, errors);
        foreach (var items in set.Groups.Prepend(set.Items))
            errors.AddRange(from report in Validation.Check(items.OfType<GameItem>(), mask)
                            from message in report.Messages
                            select set.ErrorIn(report.Item, Markup().Replace(message, "")));
        // A mistake in a base record is found again for each group of an experiment, so remove the duplicates.
        return [.. errors.Distinct()];
    }

    static void Try(PackSet set, GameItemBase item, Action step, List<PackError> errors)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            errors.Add(set.ErrorIn(item, exception.ToString()));
        }
    }

    [GeneratedRegex("<[^>]+>")]
    private static partial Regex Markup();
}
