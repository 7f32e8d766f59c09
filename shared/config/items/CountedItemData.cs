namespace Corvane;

/// <summary>Something that the player has in numbers, but not in the barn.</summary>
public abstract class CountedItemData : GameItem, ISeasonPassAwardItem
{
    [KeyGeneration("[type].[name].desc.seasonpass")]
    public Lkey seasonPassDescription = new();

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
