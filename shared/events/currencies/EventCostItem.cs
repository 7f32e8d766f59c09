namespace Corvane;

/// <summary>A currency of one event: lives, shovels and the like.</summary>
[ItemStackType(StackType.EventCostItem, ResourceType.EventHP)]
public class EventCostItem : GameItem
{
    public override int ValidationPriority => int.MinValue;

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
        Validation.ValidateIcon(this, context, result, iconCanBeRepeated: true);
        Validation.ValidateUsage(this, context, result);
    }
}
