namespace Corvane;

/// <summary>A record that other records can require or give. The validation checks its icon, name and availability.</summary>
public abstract class UsedItemData : GameItem
{
    public override int ValidationPriority => int.MinValue;

    /// <summary>Whether other records may have the same icon.</summary>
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
