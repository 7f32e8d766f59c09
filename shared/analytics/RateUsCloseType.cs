namespace Corvane;

/// <summary>How the player closed the rating prompt: on its first page or on the feedback page. Analytics depend on the values.</summary>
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
