namespace Corvane;

// The checks that several kinds of records share. Records call them in their Validate methods.
public static partial class Validation
{
    /// <summary>Checks that players can get an item at the lowest level at which another record requires it.</summary>
    public static void ValidateUsage(GameItem config, Context context, Result result)
    {
        var required = context.GetUsage(config.itemId, required: true);
        var received = context.GetUsage(config.itemId, required: false);
        if (received is not null)
        {
            if (required?.Level < received.Level)
                result.LogError(Messages.RequiredTooEarly(required, received), Flags.Default);
            return;
        }

        // Other kinds of records, such as event currencies, also come from events and offers. The context doesn't know those sources.
        if (config is not ItemData)
            return;
        if (required is null)
            result.LogWarning(Messages.NoSource, Flags.Default);
        else
            result.LogError(Messages.RequiredWithoutSource(required), Flags.Default);
    }

    /// <summary>Checks that the record has an icon and, unless <paramref name="iconCanBeRepeated"/>, that no other record uses the same one.</summary>
    public static void ValidateIcon(GameItem config, Context context, Result result, bool iconCanBeRepeated)
    {
        if (config.icon.IsNull())
            result.LogError(Messages.NoIcon, Flags.Default);
        else if (!iconCanBeRepeated && context.GetConfig(config.icon) is { } first && !ReferenceEquals(first, config))
            result.LogError(Messages.SharedIcon(first), Flags.Default);
    }

    /// <summary>Called for each record and its parts, to check their fields by attributes. Does nothing, because there are no such attributes yet.</summary>
    /// <param name="extra">The name of the part, for messages about it. Null for a whole record.</param>
    public static void ValidateFields(object target, Context context, Result result, string? extra)
    {
    }

    /// <summary>The messages of these checks, in Russian for the game's designers.</summary>
    static class Messages
    {
        public const string NoIcon = "Не задана иконка"; // "The icon is missing"
        public const string NoSource = "Нигде не производится"; // "Not produced anywhere"

        // "The icon is also used in …"
        public static string SharedIcon(GameItem first) => $"Иконка используется также в <b>{first.assetName}</b>";

        // "Not produced anywhere, but required …"
        public static string RequiredWithoutSource(Usage required) => $"Нигде не производится, но требуется {required}";

        // "Required …, but produced …"
        public static string RequiredTooEarly(Usage required, Usage received) => $"Требуется {required}, но производится {received}";
    }
}
