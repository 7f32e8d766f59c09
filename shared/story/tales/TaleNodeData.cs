using System.Drawing;
using System.Numerics;

namespace Corvane;

/// <summary>The base class for the parts of a tale: actions, objects and animations.</summary>
public abstract class TaleNodeData : NodeComponent<TaleNodeData>
{
    public new TaleData owner => (TaleData)base.owner!;
}

/// <summary>The base class for the parts of a tale that are visible in the world: objects and animations.</summary>
public abstract class TaleWorldNodeData : TaleNodeData
{
    const int LongestName = 25;

    public override TextAnchor labelAlignment => TextAnchor.MiddleLeft;
    public override RectangleF labelRect => RectangleF.Inflate(editorRect, -5, -5);
    public override Vector2 editorSize => new(200, 60);

    protected static string Shorten(string name) => name.Length > LongestName ? name[..(LongestName - 3)] + "..." : name;
}
