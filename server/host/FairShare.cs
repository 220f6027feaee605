using System.Net;
using System.Net.Sockets;

namespace MorvellanServer;

/// <summary>
/// Something that the host has only so much of, such as memory. A network address may hold a quarter of
/// what is left, so that some remains for the next ones; of the last few pieces, it may hold one.
/// </summary>
/// <param name="all">How much there is.</param>
/// <param name="most">What one address may hold, however much is left.</param>
sealed class FairShare(long all, long most = long.MaxValue)
{
    readonly Lock gate = new();
    readonly Dictionary<string, long> held = [];
    long left = all;

    /// <summary>
    /// Tells apart who may use up what. A home has many IPv6 addresses, which often begin with the same
    /// 56 bits.
    /// </summary>
    public static string KeyOf(IPAddress? address) =>
        address switch
        {
            { IsIPv4MappedToIPv6: true } => $"{address.MapToIPv4()}",
            { AddressFamily: AddressFamily.InterNetworkV6 } => Convert.ToHexString(
                address.GetAddressBytes().AsSpan(0, 7)
            ),
            _ => $"{address}",
        };

    /// <summary>Returns false, and takes nothing, if that would be too much.</summary>
    public bool TryTake(string address, long amount)
    {
        lock (gate)
        {
            long own = held.GetValueOrDefault(address) + amount;
            if (amount > left || own > Math.Min(most, Math.Max(1, left / 4)))
                return false;
            held[address] = own;
            left -= amount;
            return true;
        }
    }

    public void GiveBack(string address, long amount)
    {
        lock (gate)
        {
            left += amount;
            if ((held[address] -= amount) == 0)
                held.Remove(address);
        }
    }
}
