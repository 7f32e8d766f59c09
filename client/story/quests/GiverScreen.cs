using Corvane.Kit;

namespace Corvane.Gui.Story;

/// <summary>Somebody leans into a paper before the blurred town, and it is about what they want.</summary>
public abstract class GiverScreen : UIScreen
{
    readonly Panel _place;
    readonly NewestLoad _figures = new();
    readonly float _aside;
    Figure? _figure;
    CharacterData? _giver;

    /// <param name="aside">How far the paper lies right of the middle, so that they have room.</param>
    /// <param name="size">Of the paper.</param>
    protected GiverScreen(float aside, Vector2 size)
    {
        _aside = aside;
        fade = BlurredWorld();
        Paper = new("", size.X, size.Y) { Closing = Close, Rect = { Anchor = Anchor.Center } };
        _place = new Panel { Rect = { Anchor = Anchor.Center, Size = size }, Children = [Paper] };
        Children = [fade, new ScreenVeil(), _place];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    protected Popup Paper { get; }

    /// <summary>Narrow windows show it all smaller.</summary>
    protected override void Arrange()
    {
        float scale = FitWidth(1640);
        _place.Object.Scale = new(scale);
        _place.Rect.Position = new(_aside * scale, -18);
    }

    protected override void OnDestroy()
    {
        _figures.Cancel();
        base.OnDestroy();
    }

    /// <param name="giver">Who leans in from the left. Null: nobody.</param>
    /// <param name="height">Of their picture.</param>
    /// <param name="foot">Where they stand on the paper.</param>
    /// <param name="isMirrored">They look the other way.</param>
    protected async Task ShowGiver(CharacterData? giver, float height, Vector2 foot, bool isMirrored = false)
    {
        if (giver == _giver && _figure.Alive() != null)
            return;
        _giver = giver;
        _figure.DestroyObject();
        _figure = null;
        if (giver == null || giver.full.IsNull())
            return;
        await _figures.Show(this, App.Assets.LoadAsync<Sprite>(giver.full.guid), sprite =>
        {
            _figure = new Figure(sprite, height) { IsMirrored = isMirrored }.OnFoot(foot.X, foot.Y);
            // They come with their words.
            Paper.Add(_figure);
        });
    }
}
