namespace Corvane;

/// <summary>Orders for things that players have in the barn when they come back after a while.</summary>
public class WelcomeBackGenerator : OrderBoardGenerator
{
    public class WelcomeOrder
    {
        /// <summary>Share of the level's complexity cap for the whole order.</summary>
        public float complexityMultiplier;

        public int stacksCount;

        /// <summary>When above 0, the order asks only for what the player has a full stack of.</summary>
        public int stacksInStorage;

        /// <summary>When above 0, the least part of a stack that the player must have.</summary>
        public int percentInStorage;
    }

    public int numWelcomeOrders = 3;

    /// <summary>The first order after an absence, the second, and so on.</summary>
    public WelcomeOrder[] ordersConfig = [];

    /// <summary>Whole hours.</summary>
    public LevelDependency absenceTime;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Welcome;
}
