namespace Corvane;

/// <summary>How the player left the question for a rating: on its first page, or on the one for those who aren't content. Statistics know the numbers.</summary>
public enum RateUsCloseType : byte
{
    FirstWindowDefaultClose = 0,
    FirstWindowOutsideClose = 1,
    SecondWindowDefaultClose = 2,
    SecondWindowOutsideClose = 3,
    FiveStars = 4,
    Later = 5,
    TellUs = 6,
}
