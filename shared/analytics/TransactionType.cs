namespace Corvane;

/// <summary>Which way goods went.</summary>
public enum TransactionType
{
    Income = 0,
    Outcome = 1,

    /// <summary>From a factory's shelf into the barn.</summary>
    BarnIncome = 2,
}
