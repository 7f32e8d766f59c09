namespace Corvane;

/// <summary>Pays for something that else costs goods or cash.</summary>
[ItemStackType(StackType.Ticket, ResourceType.Ticket)]
public class TicketData : CountedItemData;
