namespace Corvane;

/// <summary>Whether the player gains or spends something, or moves it to the barn, as reported to analytics.</summary>
public enum TransactionType
{
    Income = 0,
    Outcome = 1,

    /// <summary>The player moves finished products from a factory's shelf to the barn.</summary>
    BarnIncome = 2,
}
