namespace Corvane;

[ItemStackType(StackType.Ticket, ResourceType.Ticket)]
public class TicketData : GameItem, ISeasonPassAwardItem
{
    [KeyGeneration("[type].[name].desc.seasonpass")]
    public Lkey seasonPassDescription = new();

    public Lkey GetSeasonPassDescription() => seasonPassDescription;
}
