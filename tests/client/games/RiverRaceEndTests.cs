using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

public sealed class RiverRaceEndTests : MinigameEndTests<RiverRaceEndTests, PlaneEventData>
{
    static readonly Dictionary<string, Func<RiverRaceEndTests, Action?>> Steps = With(new()
    {
        ["flying"] = test => Do(() =>
        {
            test.Begin();
            test.App.Press(Key.Up);
        }),
        ["having won"] = test =>
        {
            test.Begin().CompleteLevel(10);
            test.App.Until(() => Top is PlaneMiniGameWinScreen);
            return null;
        },
    });

    public static TheoryData<string, int> Cases => Each(Steps);

    [Theory]
    [MemberData(nameof(Cases))]
    public void ARiverRaceEndsWhateverThePlayerDoes(string step, int late) => EndAt(Steps[step], late);

    private protected override bool GoesOn()
    {
        if (Top is not PlaneMiniGameScreen race)
            return false;
        race.CompleteLevel(10);
        return true;
    }

    PlaneMiniGameScreen Begin()
    {
        App.Click(Open().PlayButton.Button.Rect);
        App.Until(() => Top is PlaneMiniGameScreen { IsWaiting: true });
        return (PlaneMiniGameScreen)Top;
    }
}
