namespace Corvane.Gui.Games;

/// <summary>The town in the background of <see cref="MainRewardScreen"/>, and three characters in front of it.</summary>
sealed class MainRewardTown : UIComponent
{
    static readonly (string Model, float X, float Y, float Height)[] HousesAndTrees =
    [
        ("oak1", 90, 250, 290), ("kettleCafe3", 740, 250, 330), ("oak2", 480, 262, 250), ("lilyHouse3", 1190, 250, 330),
        ("linden1", 965, 272, 210), ("bakery", 1610, 250, 330), ("linden2", 1400, 272, 210), ("oak3", 1850, 270, 260)
    ];

    public MainRewardTown() => Build().Forget();

    async Task Build()
    {
        // One after another, because each model is drawn in front of the previous ones.
        foreach (var (model, x, y, height) in HousesAndTrees)
            await FrontView.AddTo(this, model, x, y, height);
        await FrontView.AddTo(this, "ray", x: 520, y: 420, height: 170, "joy");
        await FrontView.AddTo(this, "zazoza", x: 960, y: 420, height: 110, "idle");
        await FrontView.AddTo(this, "lisa", x: 1400, y: 420, height: 170, "wave");
    }
}
