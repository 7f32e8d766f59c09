namespace Corvane.Gui.Games;

/// <summary>The texts of the numbers that a race shows. They are created in advance, because a running race doesn't allocate memory.</summary>
static class RaceNumbers
{
    static readonly string[] Texts = [.. Enumerable.Range(0, 400).Select(number => $"{number}")];

    public static string GetText(int number) => number < Texts.Length ? Texts[number] : $"{number}";
}
