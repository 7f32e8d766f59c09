namespace Corvane;

/// <summary>An item that players can find and use only on expeditions.</summary>
[ItemStackType(StackType.ExpeditionCommonItem, ResourceType.ExpeditionCommonItem)]
public class ExpeditionCommonItemData : UsedItemData;
