namespace Corvane.Gallery;

/// <summary>Shows a model with a label. The model turns slowly, or plays a movement.</summary>
sealed class ModelStand : UIComponent
{
    /// <summary>The tilt of the model, in degrees. It makes the model look as if seen by the game's camera, from above.</summary>
    const float Tilt = -30;

    const float Edge = 6;

    readonly string _model;
    readonly string? _movement;
    readonly float _room;

    public ModelStand(string model, string? movement = null, float size = 210)
    {
        (_model, _movement, _room) = (model, movement, size - 2 * Edge);
        Rect.Size = new(size, size + 30);
        Children =
        [
            new Panel { With = [new ShapeImage { Shape = WellShape.Butter }], Rect = { Anchor = Anchor.Fill, Margins = new(6, 6, 6, 36) } },
            new Label
            {
                Text = movement ?? model,
                Font = Fonts.Text,
                FontSize = 20,
                MinFontSize = 12,
                Color = Palette.Mocha,
                Rect = { Anchor = Anchor.Bottom, Size = new(size - 12, 28) }
            },
        ];
    }

    protected override void OnStart() => Show().Forget();

    async Task Show()
    {
        var model = await App.Assets.LoadAsync<Model>(_model);
        if (IsDestroyed)
            return;
        var built = model.Build();
        var bounds = model.Bounds;
        // The diagonal of the model must fit into the frame, because the model turns. The frame's size comes from the constructor: the
        // layout may not have been computed yet.
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(-Tilt));
        float across = new Vector2(bounds.Size.X, bounds.Size.Z).Length(), high = bounds.Size.Y * cos + across * sin;
        float scale = _room / MathF.Max(across, high);
        built.Position = -bounds.Center;
        var turning = new SceneObject("turning") { Children = [built] };
        var tilted = new SceneObject("tilted") { Scale = new(scale), Angles = new(Tilt, 0, 0), Position = new(0, 15, 0), Children = [turning] };
        Object.AddChild(tilted);

        if (_movement != null && model.Clip(_movement) is { } clip)
        {
            turning.Angles = new(0, -35, 0);
            built.Add(new ClipPlayer()).Add(clip);
        }
        else
            this.Animate(0, 360, 12, angle => turning.Angles = new(0, angle - 35, 0)).Repeat();
    }
}
