namespace Engine;

/// <summary>Computes depths with which a canvas is drawn in the order of its tree, while the front of each model still hides its back.</summary>
/// <remarks>
/// <para>Each model is squeezed into a thin slice of the depth range, in front of the slice of the model before it. For example, on the screen the first
/// model has depths from .8955 to .9045, and the second one from .8865 to .8955. Smaller depths are nearer.</para>
/// <para>On a canvas that stands in the world, the slices begin at the canvas, so that other objects can be in front of it or behind it. On all other
/// canvases, they divide the whole depth range. When it is used up, the depth buffer is cleared, and the slices begin again at the back.</para>
/// <para>The shader gets each depth as four factors; see <see cref="CanvasPlane"/>.</para>
/// <para>This is a struct, because each canvas needs a new one in every frame. <see cref="NextForModel"/> changes it, so pass it by reference.</para>
/// </remarks>
struct CanvasDepth
{
    const int Slices = 200;

    /// <summary>The depth of the farthest slice if the slices divide the whole range. The nearest one is at about -.9.</summary>
    const float Farthest = .9f;

    /// <summary>The smallest possible depth, -w, in front of everything else.</summary>
    /// <remarks>Flat graphics can use it although they come between models: they don't change the depth buffer, so a later model still covers them.</remarks>
    public static readonly Vector4 Front = new(0, 0, 0, -1);

    readonly bool _inWorld;

    /// <summary>The depth of the slice with the index 0, which is the farthest.</summary>
    readonly Vector4 _start;

    /// <summary>The distance from one slice to the next.</summary>
    readonly float _step;

    /// <summary>The index of the last model's slice.</summary>
    int _slice;

    /// <param name="toClip">The transformation from the canvas to clip space.</param>
    /// <param name="inWorld">Whether the canvas stands in the world, where other objects can be in front of it.</param>
    public CanvasDepth(in Matrix4x4 toClip, bool inWorld)
    {
        var plane = new CanvasPlane(toClip);
        var (start, range) = inWorld ? (plane.Depth, plane.ModelDepth) : (new(0, 0, 0, Farthest), 2 * Farthest);
        _step = range / Slices;
        // Models reach from the canvas in both directions, so each half gets half a slice.
        float squeeze = plane.ModelDepth > 0 ? _step / 2 / plane.ModelDepth : 0;
        _start = plane.Distance * squeeze + start;
        _inWorld = inWorld;
        // On the screen, the first model must clear the depth buffer, as if all slices were used up.
        _slice = inWorld ? 0 : Slices;
    }

    /// <summary>The depth for flat graphics, in front of the last model.</summary>
    public readonly Vector4 ForGraphics => _inWorld ? At(_slice + .5f) : Front;

    /// <summary>Returns the depth for the next model. It keeps small differences in depth, so that the front of the model hides its back.</summary>
    /// <param name="list">The list to which the model will be added next.</param>
    public Vector4 NextForModel(DrawList list)
    {
        _slice++;
        // In the world, slices never run out: further ones lie farther in front of the canvas, so that they can cover objects that are there.
        bool isUsedUp = !_inWorld && _slice >= Slices;
        if (isUsedUp)
        {
            list.ClearDepth();
            _slice = 0;
        }
        return At(_slice);
    }

    readonly Vector4 At(float slice) => _start - new Vector4(0, 0, 0, slice * _step);
}
