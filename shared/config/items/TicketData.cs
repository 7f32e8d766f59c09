namespace Corvane;

/// <summary>A ticket that players can pay with instead of items or diamonds.</summary>
[ItemStackType(StackType.Ticket, ResourceType.Ticket)]
public class TicketData : CountedItemData;
