/*
 * Chooses between BankData's diamond and coin packages; None yields an empty list.
 */
namespace Corvane;

public enum BankType
{
    None = 0,
    Cash = 1,
    Money = 2,
}
