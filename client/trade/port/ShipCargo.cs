using Corvane.Gui;

namespace Corvane.Trade;

/// <summary>The cargo on the deck of a ship: a container for each required item, which is closed when it is full, or pallets with the awards.</summary>
public sealed class ShipCargo : Component
{
    /// <summary>The positions of the cargo, in the space of the ship's model. The most visible ones, in front of the mast, come first.</summary>
    /// <remarks>Orders have at most five items (<see cref="CargoportConfig.slotCountWeights"/>). Further ones wouldn't be shown.</remarks>
    static readonly Vector3[] Positions = [new(-.17f, .33f, -.42f), new(.17f, .33f, -.42f), new(0, .33f, -.76f), new(.2f, .33f, .2f), new(-.2f, .33f, .2f)];

    readonly CargoSlot[] _slots;

    public ShipCargo(Models models)
    {
        _slots = Array.ConvertAll(Positions, position => new CargoSlot(models) { Object = { Position = position } });
        Children = [.. _slots];
    }

    public readonly record struct Models(Model Pallet, Model Container, Model ClosedContainer);

    public static async Task<Models> LoadModels() =>
        new(
            await App.Assets.LoadAsync<Model>("deckPallet"),
            await App.Assets.LoadAsync<Model>("deckCrate"),
            await App.Assets.LoadAsync<Model>("deckCrateShut"));

    /// <summary>Shows the awards of a ship that has returned, otherwise the items that it requires. Null empties the deck.</summary>
    public void Show(CargoportShip? ship)
    {
        bool hasReturned = ship is { IsFinish: true };
        var cargo = ship == null ? [] : hasReturned ? ship.award : ship.required;
        foreach (var slot in _slots)
            slot.Clear();
        foreach (var (slot, item) in _slots.Zip(cargo))
            if (hasReturned)
                slot.ShowAward(item);
            else
                slot.ShowRequired(item);
    }

    /// <summary>A position on the deck. At most one of its models is visible.</summary>
    sealed class CargoSlot : Component
    {
        /// <summary>The height of the awards' icons, in the space of the ship's model.</summary>
        const float IconSize = .34f;

        readonly SceneObject _pallet, _container, _closedContainer;
        readonly SpriteRenderer _icon = new() { Object = { Position = new(0, .1f, 0) } };

        public CargoSlot(Models models)
        {
            _pallet = models.Pallet.Build();
            _container = models.Container.Build();
            _closedContainer = models.ClosedContainer.Build();
            Children = [_pallet, _container, _closedContainer, _icon];
        }

        public void Clear() => _pallet.Active = _container.Active = _closedContainer.Active = _icon.Object.Active = false;

        public void ShowRequired(CargoportItem item) => (item.done ? _closedContainer : _container).Active = true;

        /// <summary>Shows an award on a pallet, or only the pallet if the award has been unloaded.</summary>
        public void ShowAward(CargoportItem award)
        {
            _pallet.Active = true;
            if (award.done || award.item.GetIconSprite() is not { } icon)
                return;
            _icon.Object.Active = true;
            _icon.Sprite = icon;
            _icon.Object.Scale = new(IconSize * icon.PixelsPerUnit / icon.Pixels.Height);
            // The icon is flat, so it must face the camera. The camera never turns.
            if (Cameras.Instance is { } cameras)
                _icon.Object.WorldRotation = cameras.TerrainCamera.Object.WorldRotation;
        }
    }
}
