/*
 * Joins two values into one that compares by content.
 */
namespace Pembra;

public record struct PairStruct<K1, K2>(K1 Mem1, K2 Mem2);
