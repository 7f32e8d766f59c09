using Corvane.Gui;

namespace Corvane.Trade;

/// <summary>What stands on the deck of a ship: a crate for each good. One is shut when it is loaded, or shows what it has brought.</summary>
public sealed class ShipCargo : Component
{
    /// <summary>Around the mast, in units of the ship's model.</summary>
    static readonly Vector3[] Places = [new(-.2f, .33f, .2f), new(.2f, .33f, .2f), new(-.2f, .33f, -.2f), new(.2f, .33f, -.2f), new(0, .33f, -.52f)];

    readonly Place[] _places;

    ShipCargo(Model open, Model shut) => Children = [.. (_places = Array.ConvertAll(Places, at => new Place(at, open, shut))).Select(place => place.Root)];

    public static async Task<ShipCargo> Create() => new(await App.Assets.LoadAsync<Model>("deckCrate"), await App.Assets.LoadAsync<Model>("deckCrateShut"));

    public void Show(CargoportShip? ship)
    {
        var crates = ship == null ? [] : ship.IsFinish ? ship.award : ship.required;
        for (int i = 0; i < _places.Length; i++)
            _places[i].Show(i < crates.Length ? crates[i] : null, hasReturned: ship is { IsFinish: true });
    }

    sealed class Place
    {
        const float IconSize = .34f;

        readonly SceneObject _container, _cap;
        readonly SpriteRenderer _item = new() { Object = { Position = new(0, .16f, 0) } };

        public Place(Vector3 at, Model open, Model shut)
        {
            (_container, _cap) = (open.Build(), shut.Build());
            Root = new("place") { Position = at, Children = [_container, _cap, _item] };
        }

        public SceneObject Root { get; }

        public void Show(CargoportItem? crate, bool hasReturned)
        {
            Root.Active = crate != null;
            bool isShut = !hasReturned && crate is { done: true };
            _cap.Active = isShut;
            _container.Active = !isShut;
            _item.Object.Active = hasReturned && crate is { done: false };
            if (!_item.Object.Active || crate!.Value.item.GetIconSprite() is not { } icon)
                return;
            _item.Sprite = icon;
            _item.Object.Scale = new(IconSize * icon.PixelsPerUnit / icon.Pixels.Height);
            if (Cameras.Instance is { } cameras)
                _item.Object.WorldRotation = cameras.TerrainCamera.Object.WorldRotation;
        }
    }
}
