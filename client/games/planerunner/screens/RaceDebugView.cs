using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>Shows developers the data of a running race, and marks where the newest segment of its track begins. A sector is a row of a segment.</summary>
sealed class RaceDebugView : UIComponent
{
    readonly Label _description = Lettering.Plain("", 26, Palette.White).Aligned(0, 1);

    /// <summary>A vertical line over the track at the beginning of its newest segment.</summary>
    readonly Panel _segmentsBorder = new() { With = [new PlateShape(Palette.White.Fade(.7f), 2).Drawn()] };
    readonly Label _segmentName = Lettering.Plain("", 24, Palette.White);

    public RaceDebugView()
    {
        this.In(Anchor.Fill);
        With = [new Canvas(), new CanvasGroup { TakesPointers = false }];
        // The line is almost as high as the screen, with the name near its lower end. The board is below the score.
        _segmentsBorder.Sized(4, 900).Add(_segmentName.Sized(600, 40).In(Anchor.TopLeft, new(12, 700, 0, 0)));
        var board = new Panel { With = [new PlateShape(Palette.Dim.Fade(.6f), 12).Drawn()], Children = [_description.In(Anchor.Fill, new(16, 10, 14, 10))] };
        Children = [_segmentsBorder, board.Sized(470, 250).In(Anchor.TopLeft, new(24, 190, 0, 0))];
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
        float middleOfScreen = game.Course.ScrollPosition + RaceCourse.CameraLead;
        _segmentsBorder.Rect.Position = new(game.SegmentStart - middleOfScreen, 0);
    }
}
