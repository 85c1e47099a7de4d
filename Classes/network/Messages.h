#pragma once

// What the client itself has to say about a request, in Korean and English.
struct Message {
  const char* korean;
  const char* english;

  const char* text() const;  // in the player's language
};

inline constexpr Message MSG_CONNECTION_ERROR{"서버에 접속할 수 없습니다.",
                                              "Unable to connect to the server."};
inline constexpr Message MSG_INTERNAL_FAILURE{"서버 오류입니다.", "Server Error"};
inline constexpr Message MSG_INTEGRITY_ERROR{"사용자 정보에 오류가 있습니다.", "User data was corrupted."};
// The phone may know it before anything is sent.
inline constexpr Message MSG_NETWORK_ERROR{"인터넷 연결상태가 원활하지 않습니다.",
                                           "The Internet connection is not stable."};
inline constexpr Message MSG_PARSE_ERROR{"서버에서 받은 데이터에 오류가 있습니다.",
                                         "There is an error in the data from the server."};
