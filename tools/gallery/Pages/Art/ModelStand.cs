namespace Corvane.Gallery;

/// <summary>Shows a model with a label. The model turns slowly, or plays a movement.</summary>
sealed class ModelStand : UIComponent
{
    /// <summary>The tilt of the model, in degrees. It makes the model look as if seen by the game's camera, from above.</summary>
    const float Tilt = -30;

    /// <summary>The rotation about the vertical axis, in degrees, that shows a model's front and one side. Turning models begin with it.</summary>
    const float StartAngle = -35;

    const float SecondsPerTurn = 12;

    /// <summary>The space above the frame and on both sides of it.</summary>
    const float Edge = 6;

    const float LabelHeight = 28;

    /// <summary>The space below the frame, for the label and a gap above it.</summary>
    const float LabelSpace = LabelHeight + 8;

    readonly string _model;
    readonly string? _movement;

    /// <summary>The width and height of the square frame. Stored, because the layout may not have been computed when the model is loaded.</summary>
    readonly float _frameSize;

    /// <param name="model">The name of the model. It is also the label if there is no movement.</param>
    /// <param name="movement">The name of the clip to play. If it is null or the model doesn't have it, the model turns.</param>
    /// <param name="size">The width of the stand, in UI units.</param>
    public ModelStand(string model, string? movement = null, float size = 210)
    {
        (_model, _movement, _frameSize) = (model, movement, size - 2 * Edge);
        Rect.Size = new(size, Edge + _frameSize + LabelSpace);
        Children =
        [
            new Panel { With = [new ShapeImage { Shape = WellShape.Butter }], Rect = { Anchor = Anchor.Fill, Margins = new(Edge, Edge, Edge, LabelSpace) } },
            new Label
            {
                Text = movement ?? model,
                Font = Fonts.Text,
                FontSize = 20,
                MinFontSize = 12,
                Color = Palette.Mocha,
                Rect = { Anchor = Anchor.Bottom, Size = new(_frameSize, LabelHeight) }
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
        // The model turns about its centre, inside an object whose tilt stays the same.
        built.Position = -bounds.Center;
        var turning = new SceneObject("turning") { Children = [built] };
        var tilted = new SceneObject("tilted")
        {
            Scale = new(ScaleToFit(bounds.Size)),
            Angles = new(Tilt, 0, 0),
            // The model belongs in the centre of the frame, which is above the centre of the stand because of the label.
            Position = new(0, (LabelSpace - Edge) / 2, 0),
            Children = [turning]
        };
        Object.AddChild(tilted);

        if (_movement != null && model.Clip(_movement) is { } clip)
        {
            turning.Angles = new(0, StartAngle, 0);
            built.Add(new ClipPlayer()).Add(clip);
        }
        else
            this.Animate(0, 360, SecondsPerTurn, angle => turning.Angles = new(0, StartAngle + angle, 0)).Repeat();
    }

    /// <summary>Returns the scale at which a model of this size stays inside the frame while it turns.</summary>
    float ScaleToFit(Vector3 size)
    {
        // While the model turns, it can look as wide as the diagonal of its ground plan.
        float width = new Vector2(size.X, size.Z).Length();
        // Because of the tilt, the sides look lower, but the top is visible above them.
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(-Tilt));
        float height = size.Y * cos + width * sin;
        return _frameSize / MathF.Max(width, height);
    }
}
