namespace Corvane;

/// <summary>The value that a factory upgrade improves. Players buy upgrades in the academy, for all factories of one kind together.</summary>
public enum RecipesUpgradeType
{
    /// <summary>The experience that the player gets for the factory's products in orders.</summary>
    Exp = 0,

    /// <summary>The coins that the player gets for the factory's products in orders.</summary>
    Money = 1,

    /// <summary>The time that the factory needs for each product.</summary>
    Duration = 2,

    /// <summary>The number of queue slots. Screens can show this upgrade, but it has no effect: players buy slots in the factory itself.</summary>
    Slots = 3,

    /// <summary>The number of finished products for which the factory's shelf has room. While the shelf is full, production stops.</summary>
    Storage = 4,
}
