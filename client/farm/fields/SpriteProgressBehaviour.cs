using Corvane.World;

namespace Corvane.Farm;

/// <summary>Shows the growth of a fruit tree by replacing its mesh from stage to stage.</summary>
/// <param name="sprites">The models of the stages, each with only one mesh. The last one is ripe.</param>
public sealed class SpriteProgressBehaviour(MeshRenderer rederer, params Model[] sprites) : Component, IProgressBehaviour
{
    int _lastFrame = -1;

    public void SetProgress(float value)
    {
        int index = (int)(Math.Clamp(value, 0, 1) * (sprites.Length - 1));
        if (index == _lastFrame)
            return;
        bool isFirst = _lastFrame < 0;
        _lastFrame = index;
        sprites[index].ShowOn(rederer);
        Foliage.PrepareTree(Object, ripe: index == sprites.Length - 1);
        // The clickable area is calculated from the full height, before the animation makes the tree smaller.
        Object.Scale = Vector3.One;
        Object.GetAbove<EntityView>()?.UpdateState();
        if (isFirst)
            return;
        Object.Scale = new(.94f, .86f, .94f);
        Object.ScaleTo(1, .5f, Ease.OutBack);
    }
}
