using System.Reflection;
using System.Reflection.Emit;

namespace Morvellan.Tests;

/// <summary>Reads the compiled screens for calls that a careless edit leaves out.</summary>
public sealed class CompiledCodeTests
{
    static readonly Dictionary<short, OpCode> codes = typeof(OpCodes)
        .GetFields()
        .Select(field => (OpCode)field.GetValue(null)!)
        .ToDictionary(code => code.Value);

    static readonly MethodBase[] methods =
    [
        .. from assembly in (Assembly[])
            [typeof(ViewManager).Assembly, typeof(MorvellanCoreUtil).Assembly]
        from type in assembly.GetTypes()
        from method in type.GetMembers(Members.Declared).OfType<MethodBase>()
        where method.GetMethodBody() != null
        select method,
    ];

    /// <summary>Overrides that replace what their base does.</summary>
    static readonly string[] replacing = ["CurrencyCounter.Arrange"];

    /// <summary>
    /// What a base class does when a node appears, changes or goes is lost otherwise. Only the back
    /// key is often handled in another way.
    /// </summary>
    [Fact]
    public void An_override_calls_the_method_that_it_extends() =>
        AssertNone(
            from method in methods.OfType<MethodInfo>()
            where
                method.GetBaseDefinition() != method
                && method.ReturnType == typeof(void)
                && (
                    method.Name == "Arrange"
                    || method.Name.StartsWith("On") && method.Name != "OnBack"
                )
                && !replacing.Contains($"{method.DeclaringType!.Name}.{method.Name}")
            let extended = BaseOf(method)
            where extended?.GetMethodBody() != null && CallsOf(extended).Any()
            where !CallsOf(method).Any(call => IsOrWraps(call.Method, extended))
            select $"{method.DeclaringType!.Name}.{method.Name} does not call that of {extended.DeclaringType!.Name}"
        );

    /// <summary>Await it, or let it run on its own with Forget, which logs its failure.</summary>
    [Fact]
    public void No_task_is_dropped() =>
        AssertNone(
            from method in methods
            from call in CallsOf(method)
            where
                call.IsDropped
                && call.Method.Name is not ("GetResult" or "ContinueWith")
                && call.Method is MethodInfo { ReturnType: var type }
                && (type.IsAssignableTo(typeof(Task)) || type.Name.StartsWith("ValueTask"))
            select $"{method.DeclaringType!.Name}.{method.Name} drops the task of {call.Method.Name}"
        );

    /// <summary>
    /// Cutouts with equal keys share a bitmap, so one would be shown with the look of another.
    /// </summary>
    [Fact]
    public void The_key_of_a_bitmap_holds_all_that_it_is_painted_from() =>
        AssertNone(
            from type in typeof(ViewManager).Assembly.GetTypes()
            let key = type.GetProperty("BitmapKey", Members.Declared)?.GetMethod
            where key?.GetMethodBody() != null
            from property in type.GetProperties(Members.Declared)
            where property.SetMethod is { } setter && CallsOf(setter).Any(Repaints)
            where !CallsOf(key).Any(call => call.Method == property.GetMethod)
            select $"{type.Name}.BitmapKey lacks {property.Name}"
        );

    /// <summary>The old bitmap would stay on the screen.</summary>
    [Fact]
    public void Whatever_a_bitmap_is_painted_from_repaints_it() =>
        AssertNone(
            from method in methods.OfType<MethodInfo>()
            where
                method.Name is "Paint" or "get_BitmapKey"
                && method.DeclaringType!.IsAssignableTo(typeof(Cutout))
            from property in method.DeclaringType!.GetProperties(Members.Declared)
            where CallsOf(method).Any(call => call.Method == property.GetMethod)
            where property.SetMethod is { } setter && !IsInit(setter)
            where !CallsOf(property.SetMethod!).Any(Repaints)
            select $"{property.DeclaringType!.Name}.{property.Name} does not call Change"
        );

    static bool IsInit(MethodInfo setter) =>
        setter.ReturnParameter.GetRequiredCustomModifiers().Length > 0;

    static bool Repaints((MethodBase Method, bool IsDropped) call) =>
        call.Method.Name is "Change" or "Repaint";

    static void AssertNone(IEnumerable<string> faults) =>
        Assert.True(!faults.Any(), string.Join('\n', faults));

    static MethodInfo? BaseOf(MethodInfo method)
    {
        var parameters = method.GetParameters().Select(it => it.ParameterType).ToArray();
        for (var type = method.DeclaringType!.BaseType; type != null; type = type.BaseType)
            if (type.GetMethod(method.Name, Members.Declared, parameters) is { } found)
                return found;
        return null;
    }

    /// <summary>Lambdas reach a base method through a method that the compiler adds.</summary>
    static bool IsOrWraps(MethodBase called, MethodInfo wanted) =>
        called.Name == wanted.Name || called.Name.StartsWith("<>n__");

    /// <summary>The calls in a method, and whether their result is thrown away.</summary>
    static IEnumerable<(MethodBase Method, bool IsDropped)> CallsOf(MethodBase method)
    {
        byte[] body = method.GetMethodBody()!.GetILAsByteArray()!;
        MethodBase? last = null;
        for (int at = 0; at < body.Length; )
        {
            short value = body[at++];
            if (value == 0xfe)
                value = (short)(0xfe00 | body[at++]);
            var code = codes[value];
            if (last != null)
                yield return (last, code == OpCodes.Pop);
            last = null;
            if (code.OperandType == OperandType.InlineMethod && code != OpCodes.Ldftn)
                last = Resolve(method, BitConverter.ToInt32(body, at));
            at += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget
                or OperandType.ShortInlineI
                or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(body, at),
                _ => 4,
            };
        }
    }

    static MethodBase? Resolve(MethodBase caller, int token) =>
        caller.Module.ResolveMethod(
            token,
            caller.DeclaringType!.GetGenericArguments(),
            caller.IsGenericMethod ? caller.GetGenericArguments() : null
        );
}
