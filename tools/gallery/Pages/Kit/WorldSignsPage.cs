/*
 * Builds a small scene of three houses with a clickable sign above each. Build creates the page
 * with its camera, then adds the models one after another and calls AddPin for each. Every pin
 * shares a world canvas with its tooltip, and Open uses _open to keep at most one tooltip visible.
 */
namespace Corvane.Gallery;

/// <summary>Shows UI inside the world: signs above roofs, and tooltips that open when a sign is clicked.</summary>
public sealed class WorldSignsPage : Component
{
    static readonly (string Model, string Good, float X, float Z, float Height)[] Houses =
        [("bakery", "bread", -2.8f, -1.7f, 2.3f), ("chickenCoop", "egg", 2, 1, 1.6f), ("milkFactory", "milk", 6.6f, 3.8f, 2.3f)];

    Bubble? _open;

    public WorldSignsPage()
    {
        // Normalised, so that the factor 36 below is the camera's real distance from the point (0,
        // 2, 0).
        var look = Vector3.Normalize(new(-.6f, -.8f, 1));
        Children =
        [
            new Camera
            {
                Background = Color.Hex(0x8FC35E),
                FieldOfView = 20,
                Near = 5,
                Far = 100,
                Object = { Position = new Vector3(0, 2, 0) - look * 36, Rotation = Rotation.Look(look) },
            },
        ];
    }

    [Template("Gallery/UI kit/In the world")]
    public static async Task<WorldSignsPage> Build()
    {
        var page = new WorldSignsPage();
        foreach (var (name, good, x, z, height) in Houses)
        {
            var model = await App.Assets.BuildAsync(name);
            model.Position = new(x, 0, z);
            model.Scale = new(1.6f);
            page.Object.AddChild(model);
            AnimatedModels.StartMovement(model, page.Object.Children.Count);
            // The height is scaled like the model, so the sign stays above the roof: 2.3 * 1.6 =
            // 3.68.
            page.AddPin(good, new(x, height * 1.6f, z));
        }
        return page;
    }

    void AddPin(string good, Vector3 position)
    {
        var tooltip = Bubble.Tooltip($"Ready: 3 {good}");
        tooltip.Rect.Anchor = Anchor.Bottom;
        tooltip.Rect.Position = new(0, 150);
        tooltip.Object.Active = false;
        var pin = new Pin(good);
        pin.Clicked = () => Open(tooltip);
        var canvas = new Canvas { Space = CanvasSpace.World, Children = [pin, tooltip] };
        canvas.Object.Position = position;
        // Shrinks UI units to world units: the tooltip's offset of 150 becomes 1.8.
        canvas.Object.Scale = new(.012f);
        Object.AddChild(canvas);
        canvas.Object.Add(new FacesCamera());
    }

    void Open(Bubble tooltip)
    {
        _open.Alive()?.Object.Active = false;
        // A second click on the same sign leaves null, so its tooltip, hidden just above, stays
        // closed.
        _open = tooltip == _open ? null : tooltip;
        _open?.Object.Active = true;
    }

    sealed class FacesCamera : Component, ILateUpdate
    {
        /// <summary>
        /// Copies the camera's rotation after the frame's normal updates, so the signs stay
        /// parallel to the screen.
        /// </summary>
        public void LateUpdate() => Object.WorldRotation = App.Graphics.MainCamera!.Object.WorldRotation;
    }
}
