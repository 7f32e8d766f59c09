/*
 * Checks what the academy shows and opens before, during and after the tale that locks it. The
 * constructor locks the academy in the sample data, and each test then restarts the game at a
 * level that decides whether the tale runs. After that, the tests wait for the scene to catch up
 * before they read the tooltips or tap the building.
 */
using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the academy while the player must complete a tale before building it.</summary>
public sealed class AcademyTaleTests : SampleTaleTests
{
    public AcademyTaleTests() => Sample.LockAcademy();

    /// <summary>
    /// Looked up again on each use, so that no building from before a restart is kept.
    /// </summary>
    static AcademyEntityBehaviour Academy => GameScenePlayerCity.Get()!.GetSlot<AcademyEntityBehaviour>()!;

    [Fact]
    public void AcademyShowsTheProgressOfItsTale()
    {
        RestartWithAcademy(level: 12);
        App.Until(() => Scene.ActiveTale != null && Academy.ui.GetEntityTooltip<TaleTooltip>() is { Shown: true });
        Assert.Equal("0/5", Academy.ui.GetEntityTooltip<TaleTooltip>()!.Object.GetBelow<Kit.Bar>()!.Text);
        // The two tooltips exclude each other: the sign for building may appear only once the
        // tale's tooltip is gone.
        Assert.Null(Academy.ui.GetEntityTooltip<BuildEntityTooltip>());

        // After the tale, a sign shows that the academy can be built.
        App.Await(new Cheat.CompleteTaleAction { taleActions = [.. Tale.Actions] }.WaitForServerApprove());
        App.Until(() => Academy.ui.GetEntityTooltip<TaleTooltip>() == null);
        Assert.NotNull(Academy.ui.GetEntityTooltip<BuildEntityTooltip>());
    }

    [Fact]
    public void ClickOnTheAcademyOpensItsTale()
    {
        RestartWithAcademy(level: 12);
        App.Until(() => Scene.ActiveTale != null);
        App.Advance(1);
        Academy.Tap();
        App.Until(() => Top is TaleScreen);
    }

    [Fact]
    public void ClickOnTheAcademyTellsWhenItsTaleStarts()
    {
        // One level below the start of the tale, no tale is active, so the tap opens the screen
        // about unlocking tales instead of the tale itself.
        RestartWithAcademy(SampleTale.Level - 1);
        Assert.Null(Scene.ActiveTale);
        App.Advance(1);
        Academy.Tap();
        App.Until(() => Top is UnlockTalesScreen);
    }

    /// <summary>Restarts the game with the academy's district unlocked.</summary>
    void RestartWithAcademy(int level) => Game.RestartLater(Duration.Zero, wallet => wallet.level = level, people: 300, build: city => city.lastDistrict = 1);
}
