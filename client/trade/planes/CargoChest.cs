namespace Corvane.Gui.Trade;

/// <summary>The chest with the cargo of a plane. Its lid hides the items until the player opens the chest.</summary>
sealed class CargoChest : UIComponent
{
    /// <summary>The width of the chest, and that of its lid, in UI units.</summary>
    public const float Width = 1060, LidWidth = Width + 40;

    /// <summary>The pictures of the items. They are behind the chest's front, and everything else about the items is in front of it.</summary>
    readonly Panel _goods = new();

    readonly SimpleList<HydroAwardStackView, Hydroplanes.AwardStack> _awardsList;

    /// <summary>The lid of the chest.</summary>
    readonly ShapeImage _boxUp = new CrateLidShape().Drawn();

    public CargoChest()
    {
        _awardsList = new(() => new HydroAwardStackView(_goods));
        // The upper edge of the chest's front. All other layers of the chest are placed relative to it.
        const float top = 250;
        var rays = Icons.Image("fx-rays", 1520);
        rays.Color = Tone.Honey.Light.Fade(.8f);
        Rect.Size = new(Width, 560);
        Children =
        [
            rays.Around(Width / 2, top - 80),
            new CrateBackShape().Drawn().At(0, top - 96, Width, 98),
            new StrawShape().Drawn().At(30, top - 76, Width - 60, 84),
            _goods.In(Anchor.Fill),
            new StrawShape().Drawn().At(14, top - 40, Width - 28, 56),
            new CrateFrontShape().Drawn().At(0, top, Width, 250),
            _boxUp.At((Width - LidWidth) / 2, top - 104, LidWidth, 134),
            _awardsList.container.In(Anchor.Fill)
        ];
    }

    /// <summary>The views of the items, by their index in the cargo.</summary>
    public IReadOnlyList<HydroAwardStackView> Awards => [.. _awardsList.Elements];

    /// <summary>Shows the items that aren't collected yet.</summary>
    public void Show(Hydroplanes.AwardStack[] cargo)
    {
        // The list hides the views that it doesn't need any more, but their pictures have another parent.
        foreach (var slot in _awardsList.Elements.Skip(cargo.Length))
            slot.HideGood();
        _awardsList.SetData(cargo);
        foreach (var slot in _awardsList.Elements)
            slot.Arrange(Width * (slot.Index + .5f) / cargo.Length, Width / cargo.Length);
    }

    /// <summary>Shows the open or closed chest, without an animation.</summary>
    public void SetOpen(bool isOpen)
    {
        _goods.Object.Active = _awardsList.container.Object.Active = isOpen;
        _boxUp.Object.Active = !isOpen;
        MoveLid(0);
    }

    /// <summary>Throws the lid away, and shows the items one after another.</summary>
    public void PlayOpening()
    {
        _goods.Object.Active = _awardsList.container.Object.Active = true;
        _boxUp.Animate(0, 1, .5f, MoveLid, Ease.InQuad).InRealTime().OnEnd(_ => _boxUp.Object.Active = false);
        foreach (var slot in _awardsList.Elements)
            slot.ShowUp();
    }

    /// <param name="progress">0 puts the lid on the chest, 1 moves it out of the window.</param>
    void MoveLid(float progress)
    {
        _boxUp.Rect.Shift = new(progress * 300, progress * 900);
        _boxUp.Object.Angles = new(0, 0, -40 * progress);
    }
}
