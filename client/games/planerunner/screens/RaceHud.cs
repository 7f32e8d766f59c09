using Corvane.Games;
using Corvane.Story;

namespace Corvane.Gui.Games;

/// <summary>What is drawn over a river race: the counters, the progress, the close button, and large texts while the plane waits for the player.</summary>
sealed class RaceHud : UIComponent
{
    readonly GameEventScoreCount _scoreCounter;
    readonly BoosterView[] _boosters;

    /// <summary>The badge beside the points if they count double, and the large one that announces this before the race.</summary>
    readonly Badge _x2Icon = new("", Tone.Honey, 38), _x2TextBox = new("", Tone.Honey, 130);

    /// <summary>The instruction to start or continue the race, and the row in which it is centred.</summary>
    readonly Label _helpText = Lettering.Outlined("", 76);
    readonly Row _helpTextArea;

    /// <param name="effects">The component over the whole screen in which collected things fly to their counters.</param>
    public RaceHud(UIComponent effects, Action close)
    {
        _scoreCounter = new(effects);
        _scoreCounter.Add(_x2Icon.Localized(GlobalKeys.XValueMerged[2]).On(Anchor.TopRight, 24, 16));
        _boosters = [new(effects), new(effects), new(effects)];
        _helpTextArea = new() { Align = new(.5f), Children = [_helpText] };
        CloseButton = RoundButton.Close(close);
        Children =
        [
            new Shade(),
            ProgressBar.In(Anchor.Bottom, new(0, 0, 0, 48)),
            new Row { Gap = 22, Children = [.. _boosters] }.Sized(480, 124).In(Anchor.BottomLeft, new(42, 0, 0, 38)),
            _scoreCounter.In(Anchor.TopLeft, new(32, 24, 0, 0)),
            CloseButton.In(Anchor.TopRight, new(0, 26, 22, 0)),
            _helpTextArea.Sized(1200, 140),
            _x2TextBox.Localized(GlobalKeys.XValueMerged[2]).On(Anchor.Center, 260)
        ];
        this.In(Anchor.Fill);
    }

    public RoundButton CloseButton { get; }
    public RaceProgressBar ProgressBar { get; } = new();

    /// <summary>Shows the HUD for a new race, without texts. Completes when all effects are created, so that the race won't stutter.</summary>
    public Task Reset(RaceSounds sounds, bool hasDoublePoints)
    {
        Object.Active = true;
        _x2Icon.Object.Active = hasDoublePoints;
        _x2TextBox.Object.Active = false;
        _helpTextArea.Object.Active = false;
        return Task.WhenAll([_scoreCounter.Reset(sounds.GetScore), .. _boosters.Select(booster => booster.Prepare())]);
    }

    /// <summary>Announces that the points of this race count double. The next instruction replaces the announcement.</summary>
    public void AnnounceDoublePoints()
    {
        _x2TextBox.Object.Active = true;
        _x2TextBox.Object.Scale = new(.4f);
        _x2TextBox.Object.ScaleTo(1, .35f, Ease.OutBack);
    }

    /// <summary>Shows how to start or continue the race. During a tutorial, a character gives the same instruction, so the text stays hidden.</summary>
    /// <param name="plane">The position of the plane on the course. The text must not cover it.</param>
    public void Instruct(LString text, Vector2 plane)
    {
        _x2TextBox.Object.Active = false;
        _helpText.Localized(text);
        // The middle lane is in the middle of the screen, and the upper one about 200 units above it.
        bool isPlaneOnUpperLane = plane.Y > 100;
        _helpTextArea.Rect.Position = new(0, isPlaneOnUpperLane ? 0 : 202);
        _helpTextArea.Object.Active = !TutorialSystem.active;
        _helpTextArea.Pulse();
    }

    public void HideInstruction() => _helpTextArea.Object.Active = false;

    /// <summary>Shows what the plane has just collected: points or a booster.</summary>
    public void UpdateCounters(AirPlaneMiniGame game, CellBehaviour collected)
    {
        var plane = game.Course.ToScreen(game.Plane.CoursePosition);
        if (collected is BoosterCellBehaviour booster)
        {
            // The race has already added the booster to its list. If there are more kinds of boosters than views, the last view shows the newest one.
            int index = Math.Min(game.RaceData.boosters.IndexOf(booster), _boosters.Length - 1);
            _boosters[index].SetData(booster, game.Sounds, plane);
        }
        else
            _scoreCounter.UpdateCount(game.RaceData.score, plane);
    }
}
