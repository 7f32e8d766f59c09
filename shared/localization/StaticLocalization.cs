using System.Reflection;

namespace Corvane;

/// <summary>Gives the static text keys of a class their key texts.</summary>
public static class StaticLocalization
{
    public static void LocalizeStaticKeys(Type type, Func<ILkey, FieldInfo, object, bool>? collector) { }
}
