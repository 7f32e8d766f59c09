using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>Shows developers the data of a running race, and where one section of the track ends and the next begins.</summary>
sealed class RaceDebugView : UIComponent
{
    readonly Label _description = Lettering.Plain("", 26, Palette.White).Aligned(0, 1), _sectionName = Lettering.Plain("", 24, Palette.White);

    /// <summary>A vertical line where the newest section begins, with the name of the section beside it.</summary>
    readonly Panel _segmentsBorder = new() { With = [new PlateShape(Palette.White.Fade(.7f), 2).Drawn()] };

    public RaceDebugView()
    {
        this.In(Anchor.Fill);
        With = [new Canvas(), new CanvasGroup { TakesPointers = false }];
        _segmentsBorder.Add(_sectionName.At(12, 700, 600, 40));
        var board = new Panel { With = [new PlateShape(Palette.Dim.Fade(.6f), 12).Drawn()], Children = [_description.In(Anchor.Fill, new(16, 10, 14, 10))] };
        Children = [_segmentsBorder.Sized(4, 900), board.At(24, 190, 470, 250)];
    }

    /// <summary>Returns the speed, the remaining distance and the track of a race as text.</summary>
    public static string Describe(AirPlaneMiniGame game) => $"""
        Speed gain: {game.SpeedGain:0.00}, game speed: {game.SpeedGain * AirPlaneMiniGame.Speed:0}
        Remaining distance: {game.RemainingDistance:0}
        Sector: {game.LevelFetcher.CurrentSector?.sectorConfigName} {game.LevelFetcher.CurrentSector?.sectorFileId}
        Seed: {game.Race.Seed}, stage: {game.Race.PlayerStage}, level index: {game.LevelFetcher.CurrentLevelIndex}
        """;

    /// <summary>Updates the view. Must be called in each frame, because the line moves with the track.</summary>
    public void Show(AirPlaneMiniGame game)
    {
        _description.Text = Describe(game);
        _sectionName.Text = game.LevelFetcher.CurrentSector?.sectorConfigName ?? "";
        // The distance from the middle of the screen, which is ahead of the plane.
        _segmentsBorder.Rect.Position = new(game.SectionStart - game.Course.ScrollPosition - RaceCourse.CameraLead, 0);
    }
}
