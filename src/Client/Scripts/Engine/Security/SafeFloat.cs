/*
 * Stores a float as a decimal sum with a random offset, next to that offset. Operators unmask both
 * sides with GetValue, calculate in float and mask the result anew, while equality and hash code
 * go by the plain number, whatever the offsets are.
 */
using System.Globalization;

namespace Pembra;

/// <summary>A float kept with a random offset. It holds seven digits and throws on infinity and NaN.</summary>
public struct SafeFloat : IEquatable<SafeFloat>, IEquatable<float>
{
    /// <summary>
    /// Decimal keeps the fraction exact through the masking: 0.1 with offset 500 is stored as 500.1
    /// and reads back as 0.1. A default instance holds two zeros and reads as 0.
    /// </summary>
    decimal offset, value;

    public SafeFloat(float plain)
    {
        offset = MaskOffset.NextNonZero();
        // The cast rounds to seven significant digits, so 16777216 becomes 16777220, and it throws
        // beyond decimal's range of about 7.9e28.
        value = (decimal)plain + offset;
    }

    public readonly float GetValue() => (float)(value - offset);

    public void Dispose() => offset = value = 0;

    public static implicit operator SafeFloat(float plain) => new(plain);
    public static implicit operator float(SafeFloat masked) => masked.GetValue();

    public static SafeFloat operator +(SafeFloat a, SafeFloat b) => new(a.GetValue() + b.GetValue());
    public static SafeFloat operator -(SafeFloat a, SafeFloat b) => new(a.GetValue() - b.GetValue());
    public static SafeFloat operator *(SafeFloat a, SafeFloat b) => new(a.GetValue() * b.GetValue());
    public static SafeFloat operator -(SafeFloat a) => new(-a.GetValue());
    /// <summary>
    /// Float division by zero gives infinity or NaN, so the constructor throws here.
    /// </summary>
    public static SafeFloat operator /(SafeFloat a, SafeFloat b) => new(a.GetValue() / b.GetValue());

    public static bool operator ==(SafeFloat a, SafeFloat b) => a.GetValue() == b.GetValue();
    public static bool operator !=(SafeFloat a, SafeFloat b) => a.GetValue() != b.GetValue();
    public static bool operator ==(SafeFloat a, float b) => a.GetValue() == b;
    public static bool operator !=(SafeFloat a, float b) => a.GetValue() != b;
    public static bool operator ==(float a, SafeFloat b) => a == b.GetValue();
    public static bool operator !=(float a, SafeFloat b) => a != b.GetValue();

    public readonly bool Equals(SafeFloat other) => this == other;
    public readonly bool Equals(float other) => this == other;
    /// <summary>
    /// A boxed int or double is not equal, even when the number is the same.
    /// </summary>
    public override readonly bool Equals(object? other) =>
        other is SafeFloat masked ? this == masked : other is float plain && this == plain;
    public override readonly int GetHashCode() => GetValue().GetHashCode();
    public override readonly string ToString() => GetValue().ToString(CultureInfo.InvariantCulture);
}
