/*
 * Chooses a Russian plural form by the number and by how many forms the text offers.
 */
namespace Corvane;

/// <summary>The Russian language, which has three plural forms: 1 яблоко, 2 яблока, 5 яблок.</summary>
public sealed class RussianLocale : Locale
{
    protected override int GetCountableFormInner(int count, int formsCount) => formsCount switch
    {
        2 => count == 1 ? 0 : 1,
        3 => ThreeForms(count),
        _ => 0,
    };

    static int ThreeForms(int count)
    {
        // Checked before the last digit, so 12 gives 2, whereas 22 gives 1.
        if (count < 0 || count % 100 is >= 5 and <= 19)
            return 2;
        return (count % 10) switch
        {
            1 => 0,
            >= 2 and <= 4 => 1,
            _ => 2,
        };
    }
}
