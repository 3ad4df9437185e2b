using System.Reflection;
using System.Reflection.Emit;

namespace Desktop;

/// <summary>Finds the generic code that a method calls, with the types for which it does.</summary>
static class GenericCalls
{
    const byte FirstOfTwo = 0xfe;

    // The kinds of names by which a method calls generic code.
    const int MemberOfType = 0x0a, MethodWithTypes = 0x2b;

    static readonly OpCode[] shortCodes = new OpCode[256], longCodes = new OpCode[256];

    static GenericCalls()
    {
        foreach (var field in typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static))
        {
            var code = (OpCode)field.GetValue(null)!;
            (code.Size == 1 ? shortCodes : longCodes)[code.Value & 0xff] = code;
        }
    }

    public static IEnumerable<MethodBase> In(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } body)
            yield break;

        var ofType = method.DeclaringType is { IsGenericType: true } type ? type.GetGenericArguments() : null;
        var ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (var at = 0; at < body.Length;)
        {
            var code = body[at] == FirstOfTwo ? longCodes[body[++at]] : shortCodes[body[at]];
            at++;
            if (code.OperandType == OperandType.InlineMethod && BitConverter.ToInt32(body, at) is var name && name >> 24 is MemberOfType or MethodWithTypes
                && method.Module.ResolveMethod(name, ofType, ofMethod) is { } called && (called.IsGenericMethod || called.DeclaringType is { IsGenericType: true }))
            {
                yield return called;
            }

            at += SizeOf(code.OperandType, body, at);
        }
    }

    static int SizeOf(OperandType operand, byte[] body, int at) => operand switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(body, at),
        _ => 4,
    };
}
