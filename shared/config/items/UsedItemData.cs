namespace Corvane;

/// <summary>Something that records give and need by its picture and name. It is checked after all of them.</summary>
public abstract class UsedItemData : GameItem
{
    public override int ValidationPriority => int.MinValue;

    /// <summary>Others may have the same picture.</summary>
    protected virtual bool IconCanBeRepeated => false;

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
        Validation.ValidateIcon(this, context, result, IconCanBeRepeated);
        Validation.ValidateUsage(this, context, result);
    }
}
