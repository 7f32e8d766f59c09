namespace Corvane;

// The checks that several kinds of records share. Records call them in their Validate methods.
public static partial class Validation
{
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
}
