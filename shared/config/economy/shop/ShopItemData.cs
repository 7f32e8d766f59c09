namespace Corvane;

/// <summary>An entry of a shop page.</summary>
public abstract class ShopItemData : GameItemComponent;
