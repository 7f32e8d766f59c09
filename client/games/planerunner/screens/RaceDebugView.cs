using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>Shows developers the data of a running race, and where one section of the track ends and the next begins.</summary>
sealed class RaceDebugView : UIComponent
{
    readonly Label _figures = Lettering.Plain("", 26, Palette.White).Aligned(0, 1), _name = Lettering.Plain("", 24, Palette.White);
    readonly Panel _segmentsBorder;

    public RaceDebugView()
    {
        this.In(Anchor.Fill);
        With = [new Canvas(), new CanvasGroup { TakesPointers = false }];
        _segmentsBorder = new() { With = [new PlateShape(Palette.White.Fade(.7f), 2).Drawn()], Rect = { Size = new(4, 900) } };
        _segmentsBorder.Add(_name.At(12, 700, 600, 40));
        Children = [_segmentsBorder];
        this.Add(
            new Panel { With = [new PlateShape(Palette.Dim.Fade(.6f), 12).Drawn()] }.At(24, 190, 470, 250),
            _figures.At(40, 200, 440, 230));
    }

    public void Show(AirPlaneMiniGame game, string figures)
    {
        _figures.Text = figures;
        _name.Text = game.LevelFetcher.CurrentSector?.sectorConfigName ?? "";
        // The distance from the middle of the screen, which is ahead of the plane.
        _segmentsBorder.Rect.Position = new(game.SectionStart - game.Course.ScrollPosition - RaceCourse.CameraLead, 0);
    }
}
