#pragma once

#include <cstdint>

namespace server {

struct Exchange;

// Guests have bought something for so much gold. The report that tells of it is paid no more than that.
void expectPayment(Exchange& exchange, std::int64_t gold);

// What guests can have left on the tables who have paid so much.
std::int64_t mostTips(const Exchange& exchange, std::int64_t payments);

// Notes what the portions can have brought that left the restaurant with a request.
void countSales(Exchange& exchange);

// Pays what a report says that the restaurant has earned, as far as it has sold as much. Tips come later than
// the payment for a dish, so what is left over counts for the next report.
void payEarnings(Exchange& exchange);

}  // namespace server
