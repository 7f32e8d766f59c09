namespace Corvane;

/// <summary>Found on any expedition.</summary>
[ItemStackType(StackType.ExpeditionCommonItem, ResourceType.ExpeditionCommonItem)]
public class ExpeditionCommonItemData : UsedItemData;
