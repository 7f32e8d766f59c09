using Corvane.World;

namespace Corvane.Farm;

/// <summary>A tree that bears fruit: it stays where it is, and its picture is exchanged from stage to stage. The last one is ripe.</summary>
/// <param name="rederer">Shows the tree.</param>
/// <param name="sprites">A model of one piece for each stage.</param>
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
        Foliage.DressTree(Object, ripe: index == sprites.Length - 1);
        // It can be tapped as high as it will be.
        Object.Scale = Vector3.One;
        Object.GetAbove<EntityView>()?.UpdateState();
        if (isFirst)
            return;
        Object.Scale = new(.94f, .86f, .94f);
        Object.ScaleTo(1, .5f, Ease.OutBack);
    }
}
