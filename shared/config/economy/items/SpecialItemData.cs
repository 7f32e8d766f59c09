/*
 * Defines items with a limit, a season pass text and texts for when the player has too few.
 * PreValidate registers the icon in the context, which Validate then uses to check the icon and
 * the usage.
 */
namespace Corvane;

/// <summary>An item outside the barn: rubies, golden feed, compasses.</summary>
[ItemStackType(StackType.SpecialItem, ResourceType.SpecialItem)]
public class SpecialItemData : GameItem, ISeasonPassAwardItem, IHasLimit
{
    public int limit;

    [KeyGeneration("[type].[name].desc.seasonpass")]
    public Lkey seasonPassDescription = new();

    /// <summary>
    /// The pattern contains the field's name, so this text and the next get different keys, and
    /// renaming either field changes its key.
    /// </summary>
    [KeyGeneration("[type].[name].[fieldName]")]
    public Lkey notEnoghResourcesHeader = new();

    [KeyGeneration("[type].[name].[fieldName]")]
    public Lkey notEnoughResourcesDesc = new();

    int IHasLimit.Limit => limit;

    public override int ValidationPriority => int.MinValue;

    public Lkey GetSeasonPassDescription() => seasonPassDescription;

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        context.AddIcon(this);
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (caption.EmptyKey)
            result.NoLocKey(nameof(caption));
        Validation.ValidateIcon(this, context, result, iconCanBeRepeated: false);
        Validation.ValidateUsage(this, context, result);
    }
}
