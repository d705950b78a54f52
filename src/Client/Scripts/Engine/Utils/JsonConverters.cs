/*
 * Lets loosely typed JSON fill strictly typed members, through converters that the shared options
 * in Json register. A converter looks at the token under the reader, accepts the forms it can
 * translate and throws JsonException for what it can't. The enumeration factory makes a nested
 * converter for each enum type, which tries names first and then hands the token to the int
 * converter found in the options. The object converter picks a type from the token, and the maps
 * it reads send their values back through it. The only state is the pair of name tables kept for
 * each enum.
 */
using System.Globalization;
using System.Reflection;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>Reads a number given as number, numeric text, true or false; null and empty text are 0.</summary>
sealed class LooseNumber<T> : JsonConverter<T> where T : struct, INumber<T>
{
    public override bool HandleNull => true;

    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        // Conversion can overflow or meet text that is no number. Both become JsonException, so
        // callers have one exception type to expect.
        try
        {
            // Whole numbers go through long first, because a double would lose digits above 2^53:
            // 9007199254740993 would end in 992. The guarded text case must stay above the plain
            // one, which then receives just the empty text. For an int, a bare 1.5 is cut to 1,
            // while the text "1.5" counts as overflow and throws.
            return reader.TokenType switch
            {
                JsonTokenType.Number => reader.TryGetInt64(out long whole) ? T.CreateChecked(whole) : T.CreateChecked(reader.GetDouble()),
                JsonTokenType.String when reader.GetString() is { Length: > 0 } text =>
                    T.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture),
                JsonTokenType.True => T.One,
                JsonTokenType.String or JsonTokenType.False or JsonTokenType.Null => T.Zero,
                _ => throw new JsonException(),
            };
        }
        catch (Exception e) when (e is OverflowException or FormatException)
        {
            throw new JsonException(null, e); // the serializer adds the path
        }
    }

    /// <summary>
    /// The raw value is checked to be valid JSON, so NaN and the infinities throw. The invariant
    /// culture keeps the decimal point a point.
    /// </summary>
    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
        writer.WriteRawValue(value.ToString(null, CultureInfo.InvariantCulture)!);

    /// <summary>
    /// Keys are stricter than values: an empty key or "true" throws here instead of giving 0 or 1.
    /// </summary>
    public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        T.TryParse(reader.GetString(), CultureInfo.InvariantCulture, out var key) ? key : throw new JsonException();

    public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
        writer.WritePropertyName(value.ToString(null, CultureInfo.InvariantCulture));
}

sealed class LooseBool : JsonConverter<bool>
{
    public override bool HandleNull => true;

    /// <summary>
    /// Any number but 0 is true, so -1 and 0.5 are too. "0" and "1" need their own cases because
    /// bool.TryParse knows only the words, in any case. Other numeric text, such as "2", throws.
    /// </summary>
    public override bool Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.True => true,
        JsonTokenType.False or JsonTokenType.Null => false,
        JsonTokenType.Number => reader.GetDouble() != 0,
        JsonTokenType.String => reader.GetString() switch
        {
            "" or "0" => false,
            "1" => true,
            var text => bool.TryParse(text, out bool value) ? value : throw new JsonException(),
        },
        _ => throw new JsonException(),
    };

    public override void Write(Utf8JsonWriter writer, bool value, JsonSerializerOptions options) => writer.WriteBooleanValue(value);
}

sealed class LooseText : JsonConverter<string>
{
    /// <summary>
    /// A number or bool yields its bytes as written, so 1.50 stays "1.50" and isn't rounded or
    /// reformatted. Null doesn't arrive here: the serializer handles it itself for a reference type
    /// unless HandleNull says otherwise.
    /// </summary>
    public override string Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.String => reader.GetString()!,
        JsonTokenType.Number or JsonTokenType.True or JsonTokenType.False => Encoding.UTF8.GetString(reader.ValueSpan),
        _ => throw new JsonException(),
    };

    public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
    public override string ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString()!;
    public override void WriteAsPropertyName(Utf8JsonWriter writer, string value, JsonSerializerOptions options) =>
        writer.WritePropertyName(value);
}

/// <summary>
/// Reads an enumeration by declared name, member name, number or numeric text; writes the declared name, else the number.
/// </summary>
sealed class LooseEnums : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsEnum;

    /// <summary>
    /// The enum type is known only at run time, so the generic converter is closed over it by
    /// reflection. It needs a constructor without parameters.
    /// </summary>
    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Of<>).MakeGenericType(type))!;

    /// <summary>
    /// Static members of a generic type exist once per type argument, so each enum has its own
    /// tables.
    /// </summary>
    sealed class Of<T> : JsonConverter<T> where T : struct, Enum
    {
        static readonly Dictionary<string, T> values = new(StringComparer.OrdinalIgnoreCase);
        /// <summary>
        /// Holds only members with a declared name; a value absent here is written as a number.
        /// </summary>
        static readonly Dictionary<T, string> declared = [];

        static Of()
        {
            // Public static fields are exactly the enum's members; the instance field that stores
            // the value is left out.
            foreach (var field in typeof(T).GetFields(BindingFlags.Public | BindingFlags.Static))
            {
                var value = (T)field.GetValue(null)!;
                // Assigned by index, not added, so names that differ only in case replace one
                // another instead of throwing in the static constructor.
                values[field.Name] = value;
                if (field.GetCustomAttribute<JsonStringEnumMemberNameAttribute>() is not { } name) continue;
                declared[value] = name.Name;
                values[name.Name] = value;
            }
        }

        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType == JsonTokenType.String && values.TryGetValue(reader.GetString()!, out var named)) return named;
            // Text that matches no name lands here too: "3" gives 3, empty text gives 0, and an
            // unknown word throws. ToObject doesn't ask whether a member has that number, so
            // undeclared values survive a round trip.
            var number = (JsonConverter<int>)options.GetConverter(typeof(int));
            return (T)Enum.ToObject(typeof(T), number.Read(ref reader, typeof(int), options));
        }

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            string name = reader.GetString()!;
            if (values.TryGetValue(name, out var named)) return named;
            return int.TryParse(name, out int number) ? (T)Enum.ToObject(typeof(T), number) : throw new JsonException();
        }

        /// <summary>
        /// The "D" format gives the decimal number, which ReadAsPropertyName can parse back.
        /// </summary>
        public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WritePropertyName(declared.GetValueOrDefault(value) ?? value.ToString("D"));

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
        {
            if (declared.TryGetValue(value, out var name)) writer.WriteStringValue(name);
            else writer.WriteNumberValue(Convert.ToInt64(value));
        }
    }
}

/// <summary>
/// Reads a value of no declared type: a map, a text, a long, a double or a bool. An array stays a <see cref="JsonElement"/>.
/// </summary>
sealed class LooseObject : JsonConverter<object>
{
    /// <summary>
    /// Nested values are of type object again, so inner objects come back here and become maps as
    /// well. The cast to object matters: without it both branches would become double, and 5 would
    /// be boxed as 5.0 instead of a long. Fractions and numbers beyond long become double.
    /// </summary>
    public override object? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.StartObject => JsonSerializer.Deserialize<Dictionary<string, object?>>(ref reader, options),
        JsonTokenType.String => reader.GetString(),
        JsonTokenType.Number => reader.TryGetInt64(out long whole) ? whole : (object)reader.GetDouble(),
        JsonTokenType.True or JsonTokenType.False => reader.GetBoolean(),
        _ => JsonElement.ParseValue(ref reader),
    };

    public override void Write(Utf8JsonWriter writer, object value, JsonSerializerOptions options)
    {
        // A bare object must be written by hand, since serializing it by its runtime type would
        // call this converter again without end.
        if (value.GetType() == typeof(object)) writer.WriteRawValue("{}");
        else JsonSerializer.Serialize(writer, value, value.GetType(), options);
    }
}
