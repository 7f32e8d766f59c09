using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>Looks for the mistakes that only a whole configuration shows.</summary>
public static partial class PackCheck
{
    /// <summary>Loads a set in place of the process's configuration and checks it. For tools.</summary>
    public static async Task<List<PackError>> Run(PackSet set, Validation.Flags mask = Validation.Flags.DefaultError)
    {
        var errors = new List<PackError>();
        foreach (var item in set.Items)
            Try(set, item, item.Init, errors);

        var logic = new SharedLogicCore("");
        await logic.Configure();
        await logic.LoadConfigs(set.Items, "check", initGlobalData: false);
        // The other checks rely on every item's start.
        return errors.Count > 0 ? errors : FindMistakes(set, mask);
    }

    /// <summary>Checks the set that is loaded.</summary>
    public static List<PackError> FindMistakes(PackSet set, Validation.Flags mask = Validation.Flags.DefaultError)
    {
        var errors = new List<PackError>();
        foreach (var type in PackClasses.MissingSingletons(set.Items))
            errors.Add(new("features.json", 1, $"there is no '{PackClasses.NameOf(type)}' in any file; write {{}} if it needs no data yet"));
        if (errors.Count > 0)
            return errors;

        Try(set, GlobalConfigs.Owner!, () => _ = ItemsMap.Instance, errors);
        foreach (var items in set.Groups.Prepend(set.Items))
            errors.AddRange(from report in Validation.Check(items.OfType<GameItem>(), mask)
                            from message in report.Messages
                            select set.ErrorIn(report.Item, Markup().Replace(message, "")));
        // What is wrong for all players is wrong in each group.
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
