/*
 * Gives tickets a season pass text and their content checks. PreValidate registers the icon in the
 * context, and Validate reports an empty caption and checks icon and usage with that context.
 */
namespace Corvane;

/// <summary>Pays for something that else costs goods or cash.</summary>
[ItemStackType(StackType.Ticket, ResourceType.Ticket)]
public class TicketData : GameItem, ISeasonPassAwardItem
{
    [KeyGeneration("[type].[name].desc.seasonpass")]
    public Lkey seasonPassDescription = new();

    /// <summary>
    /// The lowest priority, so tickets are validated after buildings, which have the highest.
    /// </summary>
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
