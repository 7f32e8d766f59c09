/*
 * Distinguishes two kinds of citizens, where a default value means Female, being 0.
 */
namespace Corvane;

public enum CitizenType
{
    Female = 0,
    Male = 1,
}
