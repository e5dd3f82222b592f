using System.Collections.Generic;
using System.Collections.Immutable;
using System.Linq;
using System.Threading;
using Microsoft.CodeAnalysis;

namespace Lanelight.Protocol.Generator;

/// <summary>Writes the routines of every class marked as a message, and the table that finds them.</summary>
[Generator]
public sealed class MessageGenerator : IIncrementalGenerator
{
    static readonly DiagnosticDescriptor Unusable = new(
        "LANE001", "Unusable message", "{0}", "Messages", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var messages = context.SyntaxProvider.ForAttributeWithMetadataName(
            "Lanelight.Protocol.MessageAttribute", (_, _) => true, Describe);

        context.RegisterSourceOutput(messages, static (output, message) =>
        {
            if (message.Fault is { } fault)
                output.ReportDiagnostic(Diagnostic.Create(Unusable, null, fault));
            else
                output.AddSource(FileOf(message), Routines.Of(message));
        });
        context.RegisterSourceOutput(messages.Collect(), static (output, messages) =>
            output.AddSource("QovProtoSerializer.g.cs", Dispatch.Of(messages)));
    }

    /// <summary>Files ignore case, but two messages may differ in nothing else: their capitals tell them apart.</summary>
    static string FileOf(Message message) => $"{message.Name}.{message.Name.Count(char.IsUpper)}.g.cs";

    static Message Describe(GeneratorAttributeSyntaxContext context, CancellationToken cancel)
    {
        var type = (INamedTypeSymbol)context.TargetSymbol;
        var faults = new List<string>();
        if (!type.IsSealed)
            faults.Add($"{type.Name} must be sealed");

        var members = new List<Member>();
        for (var owner = type; owner is not null; owner = owner.BaseType)
            foreach (var property in owner.GetMembers().OfType<IPropertySymbol>())
                if (property.GetAttributes().FirstOrDefault(a => a.AttributeClass?.Name == "FieldAttribute") is { } field)
                    if (DescribeMember(property, field) is { } member)
                        members.Add(member);
                    else
                        faults.Add($"{type.Name}.{property.Name} is of a type that can't travel");

        foreach (var same in members.GroupBy(member => member.Number).Where(group => group.Count() > 1))
            faults.Add($"{type.Name} has more than one member {same.Key}");
        return new(type.Name, new(members), faults.FirstOrDefault());
    }

    static Member? DescribeMember(IPropertySymbol property, AttributeData field)
    {
        var number = (uint)(int)field.ConstructorArguments[0].Value!;
        var always = field.NamedArguments.Any(argument => argument is { Key: "Always", Value.Value: true });
        var (holder, key, element) = property.Type switch
        {
            IArrayTypeSymbol array => (Holder.Array, null, array.ElementType),
            INamedTypeSymbol { Name: "Nullable" } optional => (Holder.Optional, null, optional.TypeArguments[0]),
            INamedTypeSymbol { Name: "List" } list => (Holder.List, null, list.TypeArguments[0]),
            INamedTypeSymbol { Name: "OrderedDictionary" } map => (Holder.Map, map.TypeArguments[0], map.TypeArguments[1]),
            var single => (Holder.Single, (ITypeSymbol?)null, single),
        };
        if (DescribeValue(element) is not { } value || (key is not null && DescribeValue(key) is null))
            return null;
        return new(property.Name, number, always, holder, value, key is null ? null : DescribeValue(key));
    }

    static Value? DescribeValue(ITypeSymbol type) => type.SpecialType switch
    {
        SpecialType.System_UInt32 => new(Kind.UInt32, "uint"),
        SpecialType.System_Int32 => new(Kind.Int32, "int"),
        SpecialType.System_UInt64 => new(Kind.UInt64, "ulong"),
        SpecialType.System_Int64 => new(Kind.Int64, "long"),
        SpecialType.System_Boolean => new(Kind.Bool, "bool"),
        SpecialType.System_Single => new(Kind.Single, "float"),
        SpecialType.System_Double => new(Kind.Double, "double"),
        SpecialType.System_String => new(Kind.String, "string"),
        _ when type.TypeKind == TypeKind.Enum => new(Kind.Enum, NameOf(type), string.Join(" or ",
            type.GetMembers().OfType<IFieldSymbol>().Where(f => f.HasConstantValue).Select(f => f.ConstantValue).Distinct())),
        _ when type.GetAttributes().Any(a => a.AttributeClass?.Name == "MessageAttribute") => new(Kind.Message, NameOf(type)),
        _ => null,
    };

    /// <summary>The name as it stands in the namespace of the messages.</summary>
    static string NameOf(ITypeSymbol type) =>
        type.ContainingType is { } outer ? $"{outer.Name}.{type.Name}" : type.Name;
}
