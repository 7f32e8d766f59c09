using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>Shows developers the data of a running race, and where the newest segment of its track begins. Its rows are called sectors.</summary>
sealed class RaceDebugView : UIComponent
{
    readonly Label _description = Lettering.Plain("", 26, Palette.White).Aligned(0, 1);

    /// <summary>A vertical line where the newest segment begins, with the name of the segment beside it.</summary>
    readonly Panel _segmentsBorder = new() { With = [new PlateShape(Palette.White.Fade(.7f), 2).Drawn()] };
    readonly Label _segmentName = Lettering.Plain("", 24, Palette.White);

    public RaceDebugView()
    {
        this.In(Anchor.Fill);
        With = [new Canvas(), new CanvasGroup { TakesPointers = false }];
        _segmentsBorder.Add(_segmentName.At(12, 700, 600, 40));
        var board = new Panel { With = [new PlateShape(Palette.Dim.Fade(.6f), 12).Drawn()], Children = [_description.In(Anchor.Fill, new(16, 10, 14, 10))] };
        // The board is at the left edge, below the score.
        Children = [_segmentsBorder.Sized(4, 900), board.At(24, 190, 470, 250)];
    }

    /// <summary>Returns the speed, the remaining distance and the track of a race as text. The developers' console shows it, too.</summary>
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
        _segmentName.Text = game.LevelFetcher.CurrentSector?.sectorConfigName ?? "";
        // The line's position is relative to the middle of the screen, which is ahead of the plane.
        _segmentsBorder.Rect.Position = new(game.SegmentStart - game.Course.ScrollPosition - RaceCourse.CameraLead, 0);
    }
}
