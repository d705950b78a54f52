using System.Xml;

namespace Stage;

/// <summary>One attribute, with the file and line that it stands in.</summary>
sealed record Setting(string Name, string Value, string Place);

/// <summary>An XML element that remembers where it was written.</summary>
sealed class Markup(string tag, string place)
{
    const int DeepestNesting = 100; // a download may bring any number, and each takes room on the stack

    public string Tag => tag;
    public string Place => place;
    public List<Setting> Settings { get; } = [];
    public List<Markup> Children { get; } = [];

    public string? this[string name] => Settings.FindLast(setting => setting.Name == name)?.Value;

    public static Markup Read(AssetFile file)
    {
        string fileName = $"content/templates/{file.Path}.xml";
        using var stream = file.Open();
        using var reader = XmlReader.Create(stream);
        try
        {
            reader.MoveToContent();
            var root = ReadElement(reader, fileName);
            while (reader.Read()) { } // refuses what stands after the root
            return root;
        }
        catch (XmlException error)
        {
            throw new TemplateException([$"{fileName}({error.LineNumber}): {error.Message}"]);
        }
    }

    static Markup ReadElement(XmlReader reader, string fileName)
    {
        if (reader.Depth > DeepestNesting)
            throw new TemplateException([$"{fileName}({((IXmlLineInfo)reader).LineNumber}): the elements nest too deeply"]);
        // Parts are kept for good, so the attributes of one line share its place, and equal values of one file their text.
        string Shared(string text) => reader.NameTable.Add(text);
        string Here() => Shared($"{fileName}({((IXmlLineInfo)reader).LineNumber})");
        var element = new Markup(reader.Name, Here());
        bool isEmpty = reader.IsEmptyElement;
        while (reader.MoveToNextAttribute()) element.Settings.Add(new Setting(reader.Name, Shared(reader.Value), Here()));
        while (!isEmpty && reader.Read() && reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType == XmlNodeType.Element) element.Children.Add(ReadElement(reader, fileName));
            else if (reader.NodeType == XmlNodeType.Text)
                throw new TemplateException([$"{Here()}: expected an element, found \"{reader.Value.Trim()}\""]);
        }
        return element;
    }
}
