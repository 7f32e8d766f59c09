namespace Corvane;

/// <summary>Items sold for real money.</summary>
public class ItemPackageData : GameItem;
