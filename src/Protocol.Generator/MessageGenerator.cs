/*
 * Runs inside the compiler and turns each class marked with the message attribute into generated
 * source. Describe reduces the class's symbol to a Message, a plain record that compares by value,
 * so an edit that leaves it equal causes no new output. From there each message goes on its own to
 * Routines, and all of them together go to Dispatch for the shared table. A class that breaks a
 * rule carries a fault text instead, which ends as a compile error.
 */
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using Microsoft.CodeAnalysis;

namespace Lanelight.Protocol.Generator;

/// <summary>Writes the routines of every class marked as a message, and the table that finds them.</summary>
[Generator]
public sealed class MessageGenerator : IIncrementalGenerator
{
    /// <summary>
    /// The format is a bare "{0}" because Describe words the whole sentence, names included.
    /// </summary>
    static readonly DiagnosticDescriptor Unusable = new(
        "LANE001", "Unusable message", "{0}", "Messages", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var messages = context.SyntaxProvider.ForAttributeWithMetadataName(
            "Lanelight.Protocol.MessageAttribute", static (_, _) => true, Describe);

        // A fault replaces the source: such a class gets the error and no routines.
        context.RegisterSourceOutput(messages, static (output, message) =>
        {
            if (message.Fault is { } fault)
                output.ReportDiagnostic(Diagnostic.Create(Unusable, null, fault));
            else
                output.AddSource(FileOf(message), Routines.Of(message));
        });
        // Collect joins the messages into one array, so a change to any one of them writes the
        // table anew.
        context.RegisterSourceOutput(messages.Collect(), static (output, messages) =>
            output.AddSource("QovProtoSerializer.g.cs", Dispatch.Of(messages)));
    }

    /// <summary>Files ignore case, but two messages may differ in nothing else: their capitals tell them apart.</summary>
    static string FileOf(Message message) => $"{message.Name}.{message.Name.Count(char.IsUpper)}.g.cs";

    static Message Describe(GeneratorAttributeSyntaxContext context, CancellationToken cancel)
    {
        var type = (INamedTypeSymbol)context.TargetSymbol;
        var members = new List<Member>();
        var fault = type.IsSealed ? null : $"{type.Name} must be sealed";
        // Climbs from the class to its bases, so inherited fields travel too; a generic base comes
        // with its type arguments filled in. On a shared number the more derived property is kept
        // and the base's is named in the fault. Only the first fault found is reported.
        for (var owner = type; owner is not null; owner = owner.BaseType)
            foreach (var property in owner.GetMembers().OfType<IPropertySymbol>())
                if (Attribute(property, "FieldAttribute") is { } field)
                {
                    var member = Describe(property, field);
                    if (member is null)
                        fault ??= $"{type.Name}.{property.Name} is of a type that can't travel";
                    else if (members.Any(other => other.Number == member.Number))
                        fault ??= $"{type.Name}.{property.Name} has the number of another member";
                    else
                        members.Add(member);
                }
        return new(type.Name, new(members), fault);
    }

    static Member? Describe(IPropertySymbol property, AttributeData field)
    {
        // The attribute's argument is a boxed int, which must be unboxed as int before it can
        // become a uint.
        var number = (uint)(int)field.ConstructorArguments[0].Value!;
        var always = field.NamedArguments.Any(argument => argument is { Key: "Always", Value.Value: true });
        // Splits the container from what it holds: "uint?" gives Optional and uint, while
        // "string?" is only an annotation and falls through to None. Only a map has a key type.
        var (holder, elementType, keyType) = property.Type switch
        {
            IArrayTypeSymbol array => (Holder.Array, array.ElementType, null),
            INamedTypeSymbol { Name: "Nullable" } optional => (Holder.Optional, optional.TypeArguments[0], null),
            INamedTypeSymbol { Name: "List" } list => (Holder.List, list.TypeArguments[0], null),
            INamedTypeSymbol { Name: "OrderedDictionary" } map => (Holder.Map, map.TypeArguments[1], map.TypeArguments[0]),
            var single => (Holder.None, single, (ITypeSymbol?)null),
        };
        var element = Describe(elementType);
        var key = keyType is null ? null : Describe(keyType);
        // A map must hold messages under uint, ulong or string keys; other holders take any
        // element that can be described.
        var usable = element is not null && (holder != Holder.Map
            || element.Kind == Kind.Message && key?.Kind is Kind.UInt32 or Kind.UInt64 or Kind.String);
        return usable ? new(property.Name, number, always, holder, element!, key) : null;
    }

    /// <summary>
    /// Null marks a type with no wire form, such as byte, and becomes the caller's fault.
    /// </summary>
    static Element? Describe(ITypeSymbol type) => type.SpecialType switch
    {
        SpecialType.System_UInt32 => new(Kind.UInt32, "uint"),
        SpecialType.System_Int32 => new(Kind.Int32, "int"),
        SpecialType.System_UInt64 => new(Kind.UInt64, "ulong"),
        SpecialType.System_Int64 => new(Kind.Int64, "long"),
        SpecialType.System_Boolean => new(Kind.Bool, "bool"),
        SpecialType.System_Single => new(Kind.Single, "float"),
        SpecialType.System_Double => new(Kind.Double, "double"),
        SpecialType.System_String => new(Kind.String, "string"),
        _ when type.TypeKind == TypeKind.Enum => new(Kind.Enum, NameOf(type), NumbersOf(type)),
        _ when Attribute(type, "MessageAttribute") is not null => new(Kind.Message, NameOf(type)),
        _ => null,
    };

    /// <summary>
    /// Gives the constants as a C# pattern, for instance "0 or 1 or 2". As part of Element, it
    /// makes a changed enumeration count as a changed message.
    /// </summary>
    static string NumbersOf(ITypeSymbol enumeration) => string.Join(" or ",
        enumeration.GetMembers().OfType<IFieldSymbol>().Where(member => member.HasConstantValue).Select(member => member.ConstantValue));

    /// <summary>As the messages' own namespace sees it.</summary>
    static string NameOf(ITypeSymbol type) => type.ContainingType is { } outer ? $"{outer.Name}.{type.Name}" : type.Name;

    static AttributeData? Attribute(ISymbol symbol, string name) =>
        symbol.GetAttributes().FirstOrDefault(attribute => attribute.AttributeClass?.Name == name);
}
