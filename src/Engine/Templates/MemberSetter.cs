using System.Reflection;

namespace Engine.Templates;

/// <summary>Fills fields and properties from attributes: values, references by name, lists, maps (<c>KEY:value</c>) and records.</summary>
/// <remarks>Items are parted by blanks, or by semicolons where they hold blanks. A dash is no object. Child elements are records.</remarks>
internal sealed class MemberSetter(NameSearch names, TemplateLibrary library)
{
    /// <summary>Fields that the binder found no element for; those that are set here leave the list.</summary>
    public List<MissingChild> Missing { get; } = [];

    /// <summary>Each value goes to the first of the receivers that has such a member.</summary>
    public void Apply(Setting setting, object[] receivers)
    {
        foreach (var (path, text) in setting.Attributes)
            Try(setting, $"{path}=\"{text}\"", () => Set(receivers, path, type => Read(type, text)));

        foreach (var records in setting.Children.GroupBy(child => child.Tag))
            Try(setting, records.Key, () => Set(receivers, records.Key, type => ReadRecords(type, [.. records])));
    }

    private void Try(Setting setting, string what, Action step)
    {
        try
        {
            step();
        }
        catch (Exception fault)
        {
            library.Report(setting.Place, $"{what}: {fault.GetBaseException().Message}");
        }
    }

    private void Set(object[] receivers, string path, Func<Type, object?> read)
    {
        var steps = path.Split('.', 2);

        foreach (var receiver in receivers)
        {
            if (Members.Find(receiver.GetType(), steps[0]) is not { } member)
                continue;

            if (steps is [_, var rest])
                SetInside(receiver, member, rest, read);
            else
                Members.Set(member, receiver, read(Members.TypeOf(member)));

            Missing.RemoveAll(missing => missing.Field.Name == member.Name);
            return;
        }

        var classes = string.Join(" or ", receivers.Select(receiver => receiver.GetType().Name));
        throw new FormatException($"no such attribute, and no member of {classes} that templates may set");
    }

    private void SetInside(object owner, MemberInfo member, string path, Func<Type, object?> read)
    {
        var existing = Members.Get(member, owner);
        var record = existing ?? Members.New(Members.TypeOf(member));
        Set([record], path, read);

        if (existing is null or ValueType)
            Members.Set(member, owner, record);
    }

    private object? Read(Type type, string text)
    {
        if (Collection.Of(type) is { } collection)
        {
            var items = text.Contains(';') || PlainValues.HoldsBlanks(collection.Item) ? Shorthand.Split(text, ';') : Shorthand.Split(text);
            return collection.Make([.. items.Select(item => Entry(collection, item))]);
        }

        if (text == "-" && !type.IsValueType && type != typeof(string))
            return null;

        return NameSearch.IsReference(type)
            ? names.Around(text, type) ?? throw new FormatException($"there is no {type.Name} called '{text}'")
            : PlainValues.Read(type, text);
    }

    private (string, object?) Entry(Collection collection, string text)
    {
        if (collection.Key is null)
            return ("", Read(collection.Item, text));

        return text.Split(':', 2) is [var key, var item]
            ? (key, Read(collection.Item, item))
            : throw new FormatException($"'{text}' is not KEY:value");
    }

    private object ReadRecords(Type type, List<Setting> records)
    {
        if (Collection.Of(type) is not { } collection)
            return ReadRecord(type, records[0]);

        var entries = new List<(string, object?)>();

        foreach (var record in records)
        {
            var members = record.Attributes.Where(pair => collection.Key is null || pair.Key != "key").ToDictionary();
            entries.Add((record["key"] ?? "", ReadRecord(collection.Item, record with { Attributes = members })));
        }

        return collection.Make(entries);
    }

    private object ReadRecord(Type type, Setting setting)
    {
        var record = Members.New(type);
        Apply(setting, [record]);
        return record;
    }
}
