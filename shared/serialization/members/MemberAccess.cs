using System.Reflection;
using System.Reflection.Emit;

namespace Corvane;

delegate TMember Getter<T, TMember>(ref T target);

delegate void Setter<T, TMember>(ref T target, TMember value);

/// <summary>Creates compiled getters and setters for members with any access level. They can even set read-only fields.</summary>
static class MemberAccess
{
    public static Getter<T, TMember> Getter<T, TMember>(MemberInfo member)
    {
        var method = new DynamicMethod($"get {member.Name}", typeof(TMember), [typeof(T).MakeByRefType()], typeof(T).Module, skipVisibility: true);
        var code = LoadTarget<T>(method);
        if (member is FieldInfo field)
            code.Emit(OpCodes.Ldfld, field);
        else
            Call<T>(code, ((PropertyInfo)member).GetGetMethod(nonPublic: true)!);
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Getter<T, TMember>>();
    }

    /// <summary>Returns a setter, or null for a property that can't be set.</summary>
    public static Setter<T, TMember>? Setter<T, TMember>(MemberInfo member)
    {
        if (member is PropertyInfo { CanWrite: false })
            return null;
        var method = new DynamicMethod($"set {member.Name}", null, [typeof(T).MakeByRefType(), typeof(TMember)], typeof(T).Module, skipVisibility: true);
        var code = LoadTarget<T>(method);
        code.Emit(OpCodes.Ldarg_1);
        if (member is FieldInfo field)
            code.Emit(OpCodes.Stfld, field);
        else
            Call<T>(code, ((PropertyInfo)member).GetSetMethod(nonPublic: true)!);
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Setter<T, TMember>>();
    }

    static ILGenerator LoadTarget<T>(DynamicMethod method)
    {
        var code = method.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        if (!typeof(T).IsValueType)
            code.Emit(OpCodes.Ldind_Ref);
        return code;
    }

    static void Call<T>(ILGenerator code, MethodInfo accessor) =>
        code.Emit(typeof(T).IsValueType ? OpCodes.Call : OpCodes.Callvirt, accessor);
}
